// A window that sells a pack of one booster, and one that explains several boosters.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BoosterPartProgressBar;
class BoosterPieceView;
class BoosterShopItem;
class BoosterView;
class LocaleText;

class BoosterWindow final : public BaseWindow {
public:
    Engine::Ref<Zadodir::BoosterShopItem> BoosterShopItem;

    void InitWindow(BoosterType type, bool momentOfNeed);
    void DeInit() override;
    void UpdateUiState(bool isShown) override;  // while the window is shown, the HUD shows only gems

    static void Describe(Engine::Fields<BoosterWindow>& f);

private:
    void OnBuyFinished(BoosterType type, bool isBought);

    bool _momentOfNeed = false;
};

// Explains one booster, and shows the parts that the player has collected for the next one.
class BoosterHintPartView final : public Engine::Component {
public:
    Engine::Ref<LocaleText> TitleText, BoosterDescription;
    Engine::Ref<Zadodir::BoosterView> BoosterView;
    Engine::Ref<Zadodir::BoosterPieceView> BoosterPieceView;
    Engine::Ref<BoosterPartProgressBar> ProgressBar;

    void Init(BoosterType type);

    static void Describe(Engine::Fields<BoosterHintPartView>& f);
};

struct BoosterPartViewInfo {
    Zadodir::BoosterType BoosterType = Zadodir::BoosterType::None;
    Engine::Ref<BoosterHintPartView> PartView;

    static void Describe(Engine::Fields<BoosterPartViewInfo>& f);
};

class BoosterHintWindow final : public BaseWindow {
public:
    std::vector<BoosterPartViewInfo> PartViews;

    void Init() override;

    static void Describe(Engine::Fields<BoosterHintWindow>& f);
};

}  // namespace Zadodir
