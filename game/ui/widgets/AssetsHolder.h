// Lists which sprite stands for which value, such as a currency, a booster or a goal. As a data file:
//
//     CurrencyAssetsHolder
//       items
//         - {type=Soft sprite=coin}
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/ui/Image.h"
#include "framework/logger/Log.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

// One entry of a holder: a value and its sprite. BaseAssetsHolder finds entries through
// IsSameType, so any other item type used with it must offer that method too.
template <class TType>
struct BaseAssetHolderItem {
    std::shared_ptr<const Engine::Sprite> Sprite;
    TType Type{};

    bool IsSameType(TType other) const { return other == Type; }

    static void Describe(Engine::Fields<BaseAssetHolderItem>& f) {
        f.Value("sprite", &BaseAssetHolderItem::Sprite).Required();
        f.Value("type", &BaseAssetHolderItem::Type);
    }
};

template <class T, class TType>
class BaseAssetsHolder : public Engine::DataAsset {
public:
    std::vector<T> AssetHolderItems;

    // Searches from the front, so of two entries with the same type the first is used. Returns
    // null if there is none. The pointer leads into AssetHolderItems and is valid only while that
    // list stays unchanged.
    const T* GetAssetByType(TType type) const {
        for (const T& item : AssetHolderItems)
            if (item.IsSameType(type)) return &item;
        return nullptr;
    }

    static void Describe(Engine::Fields<BaseAssetsHolder>& f) {
        f.List("items", &BaseAssetsHolder::AssetHolderItems);
    }
};

using CurrencyAsset = BaseAssetHolderItem<CurrencyType>;
class CurrencyAssetsHolder final : public BaseAssetsHolder<CurrencyAsset, CurrencyType> {
public:
    // The return type needs its namespace, because inside this class CurrencyAsset is the name of
    // the method.
    const Zadodir::CurrencyAsset* CurrencyAsset(CurrencyType type) const { return GetAssetByType(type); }
};

// A picture that takes its sprite from a shared holder by type. A missing holder is logged and
// leaves the picture as it was.
template <class THolder, class TAsset, class TType>
class BaseAssetView : public ImageWrapper {
public:
    std::shared_ptr<const THolder> AssetsHolder;

    void SetupSpriteByType(TType type) {
        if (!CheckHolder()) return;
        const TAsset* asset = AssetsHolder->GetAssetByType(type);
        // An unknown type is logged too, and the former sprite stays.
        if (!asset)
            return Tarvik::Log::TraceErrorFormat(GameLogTag::Behaviour, "Can't find sprite by type {0}",
                                                 type);
        SetupSprite(asset->Sprite, false);
        // Enabled only after the new sprite is set, so a hidden picture does not come up with its
        // old one.
        if (Image()) Image()->SetEnabled(true);
    }
    // Gives null both without a holder and for an unknown type, but logs only the missing holder.
    const TAsset* GetAssetByType(TType type) const {
        return CheckHolder() ? AssetsHolder->GetAssetByType(type) : nullptr;
    }

    static void Describe(Engine::Fields<BaseAssetView>& f) {
        f.Value("assets_holder", &BaseAssetView::AssetsHolder);
    }

private:
    // Names the holder's type in the log, since all views built from this template share the
    // message.
    bool CheckHolder() const {
        if (!AssetsHolder)
            Tarvik::Log::TraceErrorFormat(GameLogTag::Behaviour, "AssetsHolder is null {0}",
                                          Engine::Types::NameOf(typeid(THolder)));
        return AssetsHolder != nullptr;
    }
};

// Neither field is marked as required, so code that uses an entry must expect an empty name or a
// null sprite.
struct NamedSprite {
    std::string Name;
    std::shared_ptr<const Engine::Sprite> Sprite;

    static void Describe(Engine::Fields<NamedSprite>& f) {
        f.Value("name", &NamedSprite::Name);
        f.Value("sprite", &NamedSprite::Sprite);
    }
};

// Base of data assets that hold a feature's pictures.
class BaseSpriteSetup : public Engine::DataAsset {};

// Keeps a list of copies of Sample, which are created under Parent.
template <class T>
class BaseHolder : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Parent;
    Engine::Ref<T> Sample;
    std::vector<Engine::Ref<T>> HeldItems;

    // Only ever adds: with 3 items held, a count of 5 creates 2 more, and a count of 2 creates
    // none and removes none. Sample must be set if anything has to be created.
    void Instantiate(size_t count) {
        while (HeldItems.size() < count) HeldItems.push_back(&CreateInstance(*Sample, Parent));
    }

    static void Describe(Engine::Fields<BaseHolder>& f) { PARTS(f, Parent, Sample); }
};

}  // namespace Zadodir
