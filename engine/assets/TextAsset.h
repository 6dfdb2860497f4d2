// A file as it is: a text, or any bytes.
#pragma once

#include "engine/assets/Asset.h"

namespace Engine {

class TextAsset final : public Asset {
public:
    TextAsset(std::string_view name, std::shared_ptr<const void> owner, std::string_view text)
        : Asset(name), _owner(std::move(owner)), _text(text) {}

    std::string_view Text() const { return _text; }

private:
    std::shared_ptr<const void> _owner;
    std::string_view _text;
};

}  // namespace Engine
