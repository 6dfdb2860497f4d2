// Base of `FoodModel`, `CharacterModel` and others, which name something from the configs. In files, a model
// is written as its name.
#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <typeindex>

namespace Engine {
template <class T>
struct TextForm;
}

namespace Zadodir {

class StringModel {
public:
    static constexpr const char* None = "None";

    std::string Name = None;

    virtual ~StringModel() = default;
    bool IsEmpty() const { return Name.empty() || Name == None; }
    static bool IsNullOrEmpty(const StringModel* model) { return !model || model->IsEmpty(); }

    virtual std::string ToString() const { return Name; }
    virtual bool Equals(std::string_view name) const { return Name == name; }
    // Tells apart models of different kinds that have the same name.
    std::type_index Type() const { return typeid(*this); }

protected:
    StringModel() = default;
    explicit StringModel(std::string name) : Name(std::move(name)) {}
    StringModel(const StringModel&) = default;
    StringModel& operator=(const StringModel&) = default;
};

}  // namespace Zadodir

template <std::derived_from<Zadodir::StringModel> T>
struct Engine::TextForm<T> {
    static bool Read(std::string_view text, std::string_view, T& model) {
        model.Name = text;
        return true;
    }
    static std::string Write(const T& model, std::string_view) { return model.Name; }
};
