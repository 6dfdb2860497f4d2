#include "game/room/improvements/ImprovementWindow.h"

#include "engine/graphics/Sprite.h"
#include "engine/object/Object.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/publisher/VelkManager.h"
#include "game/room/effects/ImprovementEffectsManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- ImprovementVariantButton ------------------------------------------------------------------------

void ImprovementVariantButton::Describe(Engine::Fields<ImprovementVariantButton>& f) {
    f.Base<ButtonWrapper>();
    PARTS(f, Icon, BackImage, PremiumGlow, Price, PriceText);
    f.Value("base_back", &ImprovementVariantButton::BaseBack).Required();
    f.Value("selected_back", &ImprovementVariantButton::SelectedBack).Required();
    f.Value("premium_back", &ImprovementVariantButton::PremiumBack).Required();
}

void ImprovementVariantButton::Setup(const Zadodir::ImprovementVariant& variant) {
    if (!ImprovementManager::Instance()) return;
    _variant = variant;
    SetSelected(false);
    ShowPreview();
    PremiumGlow->SetActive(variant.IsPremium());
    Show();
}

void ImprovementVariantButton::ShowPreview() {
    if (!_variant || !ImprovementManager::Instance()) return;
    const std::shared_ptr<const Engine::Sprite> preview =
        ImprovementManager::Instance()->GetImprovementPreview(*_variant);
    Icon->SetupSprite(preview, true);
    Icon->Owner().SetActive(preview != nullptr);
}

void ImprovementVariantButton::SetSelected(bool selected) {
    if (!_variant) return;
    BackImage->SetupSprite(selected ? SelectedBack : _variant->IsPremium() ? PremiumBack : BaseBack);
    const float scale = selected ? 1.1f : 1;
    Owner().SetLocalScale({scale, scale, scale});
    Price->SetActive(selected && PriceToPay() >= 0);
    PriceText->SetupText(PriceToPay());
}

int32_t ImprovementVariantButton::PriceToPay() const {
    const bool isBought = ImprovementManager::Instance() &&
                          ImprovementManager::Instance()->IsPremiumImprovementBought(*_variant);
    return isBought ? ImprovementVariant::Free : _variant->Price;
}

void ImprovementVariantButton::DeInit() {
    RemoveAllListeners();
    SetSelected(false);
    _variant.reset();
}

// ---- Choosing ----------------------------------------------------------------------------------------

void ImprovementWindow::Describe(Engine::Fields<ImprovementWindow>& f) {
    PARTS(f, Accept, Choose, Buy, Cost, Cancel);
    f.Value("apply_sound", &ImprovementWindow::ApplyImprovementSound);
}

void ImprovementWindow::InitWindow() {
    _items = Owner().AllBelow<ImprovementVariantButton>(Engine::Inactive::Include);
}
void ImprovementWindow::DeInitWindow() {
    if (_currSelected) ReturnImprovementBack();  // undoes a look that was not accepted
    _currSelected = {};
    _taskInfo = nullptr;
    Accept->RemoveAllListeners();
    Cancel->RemoveAllListeners();
    for (const Ref<ImprovementVariantButton>& item : _items) item->DeInit();
}

void ImprovementWindow::Setup(const std::string& improvement) {
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    const auto info = room ? room->GetImprovementInfo(improvement) : nullptr;
    if (info) Setup(improvement, room->GetImprovementState(improvement), info->ImprovementVariants, nullptr);
}
void ImprovementWindow::Setup(const Task& task) {
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    if (task->Type != TaskType::Improvement || !room) return;
    if (const auto info = room->GetImprovementInfo(task->Info))
        Setup(info->ImprovementName, nullptr, info->ImprovementVariants, task);
}

void ImprovementWindow::Setup(const std::string& improvementName, const ImprovementItemState* state,
                              const std::vector<ImprovementVariant>& variants, const Task& task) {
    _currSelected = {};
    Accept->Button()->SetInteractable(false);
    _variants = variants;
    SetupButtons(improvementName);
    // Selects the item's current look, or the first button if there is none.
    Ref<ImprovementVariantButton> first = _items.empty() ? nullptr : _items.front();
    for (const Ref<ImprovementVariantButton>& item : _items)
        if (state && item->ImprovementVariant() && item->ImprovementVariant()->Name == state->SelectedVariant)
            first = item;
    if (first && first->ImprovementVariant()) {
        ImprovementManager::Instance()->SetupImprovement(improvementName, first->ImprovementVariant()->Name,
                                                         false);
        Select(first);
    }
    _taskInfo = task;
    Cancel->Owner().SetActive(state != nullptr);
    Cancel->RemoveAllAndAddListener({this, &ImprovementWindow::OnClickCancel}, true);
    Accept->RemoveAllAndAddListener({this, &ImprovementWindow::OnClickAccept});
    Controller()->Shown().Then(
        [improvementName] { EventManager::Fire(ImprovementWindow_Shown{improvementName}); });
    ShowCurrencyUI();
}

void ImprovementWindow::SetupButtons(const std::string& improvementName) {
    for (const Ref<ImprovementVariantButton>& item : _items) item->Hide();
    const auto showLatePictures = [self = Ref<ImprovementWindow>(this)] {
        if (!self) return;
        for (const Ref<ImprovementVariantButton>& item : self->_items) item->ShowPreview();
    };
    if (ImprovementManager::Instance())
        ImprovementManager::Instance()->PreviewsLoaded().Then(showLatePictures);
    for (size_t i = 0; i < _variants.size(); ++i) {
        const ImprovementVariant& variant = _variants[i];
        if (i >= _items.size()) {
            Tarvik::Log::TraceErrorFormat(GameLogTag::Window, "Item not found for {0}", variant.Name);
            continue;
        }
        const Ref<ImprovementVariantButton> item = _items[i];
        item->Setup(variant);
        const auto choose = [this, item, improvementName, look = variant.Name] {
            if (const Ref<ImprovementManager> room = ImprovementManager::Instance())
                room->SetupImprovement(improvementName, look, false);
            Select(item);
        };
        item->RemoveAllAndAddListener({this, choose});
    }
}

void ImprovementWindow::Select(const Ref<ImprovementVariantButton>& item) {
    if (item == _currSelected) return;
    if (_currSelected) _currSelected->SetSelected(false);
    item->SetSelected(true);
    _currSelected = item;
    Accept->Button()->SetInteractable(true);
    Choose->SetActive(item->PriceToPay() <= 0);
    Buy->SetActive(item->PriceToPay() > 0);
    Cost->SetupText(item->PriceToPay());
    Buy->Get<HardPriceButtonView>()->Setup(item->PriceToPay());
    EventManager::Fire(
        Improvement_SelectVariant{std::make_shared<const ImprovementVariant>(*item->ImprovementVariant())});
}

// ---- Accepting and cancelling ------------------------------------------------------------------------

void ImprovementWindow::OnClickAccept() {
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    const Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    if (!room || !wallet || !_currSelected) return;
    const ImprovementVariant variant = *_currSelected->ImprovementVariant();
    int32_t missing = 0;
    const UnsaveGroup together;  // the purchase of a look and its choice are saved together
    if (!variant.IsPremium() || room->IsPremiumImprovementBought(variant) ||
        room->TryBuyPremiumItem(variant, missing))
        return ApplyImprovement();
    if (const Ref<TaskManager> tasks = TaskManager::Instance()) tasks->DisplaySpendTaskPoints(0);
    if (missing > 0) wallet->ShowCurrencyStoreWindow(CurrencyType::Hard, missing);
}

void ImprovementWindow::ApplyImprovement() {
    if (const Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->StartDelayedCall(
            [] {
                if (const Ref<VelkManager> bridge = VelkManager::Instance())
                    bridge->OnShowAdPlaque("level_win", false);
            },
            0.5f, true);
    const ImprovementVariant look = *std::exchange(_currSelected, {})->ImprovementVariant();
    const Task task = _taskInfo;
    HideWindow();
    if (ApplyAndPay(look, task)) {
        const auto tell = [task] {
            if (const Ref<TaskManager> tasks = TaskManager::Instance()) tasks->TellTaskCompleted(task);
            const auto effects = ImprovementEffectsManager::Instance();
            const auto hud = UiManager::Instance();
            if (effects && hud && effects->IsAnyEffectActive()) UiExtensions::Hide(hud->GetAllUi(), false);
        };
        Controller()->Hidden().Then(tell);
    }
    SoundHelper::PlaySound(ApplyImprovementSound);
}

// Saves the look and the payment for the task together. Returns whether a task was completed.
bool ImprovementWindow::ApplyAndPay(const ImprovementVariant& look, const Task& task) {
    const UnsaveGroup together;
    ImprovementManager::Instance()->ApplyImprovement(look);
    const Ref<TaskManager> tasks = TaskManager::Instance();
    return task && tasks && tasks->TryPayForTask(task);
}

void ImprovementWindow::ReturnImprovementBack() {
    if (const Ref<ImprovementManager> room = ImprovementManager::Instance())
        room->ReturnImprovementToState(_currSelected->ImprovementVariant()->ImprovementName);
    if (const Ref<TaskManager> tasks = TaskManager::Instance()) tasks->DisplaySpendTaskPoints(0);
}

// ---- The wallet --------------------------------------------------------------------------------------

static std::vector<Ref<CurrencyUI>> GemCounters() {
    const Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return {};
    return hud->GetUi<CurrencyUI>(
        [](const CurrencyUI& counter) { return counter.CurrencyType == CurrencyType::Hard; });
}

void ImprovementWindow::HideWindow() {
    for (const Ref<CurrencyUI>& counter : GemCounters()) counter->Hide(false);
    Controller()->Hide();
    for (const Ref<ImprovementVariantButton>& item : _items) item->HidePremiumGlow();
}

bool ImprovementWindow::HasBoughtAllPremiumVariants(const std::vector<ImprovementVariant>& variants) {
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    return !room || std::ranges::all_of(variants, [&](auto& variant) {
        return !variant.IsPremium() || room->IsPremiumImprovementBought(variant);
    });
}

void ImprovementWindow::ShowCurrencyUI() {
    if (_variants.empty() || HasBoughtAllPremiumVariants(_variants)) return;
    for (const Ref<CurrencyUI>& counter : GemCounters()) counter->Show(false);
}
void ImprovementWindow::UpdateUiState(bool isShown) {
    BaseManagedWindow::UpdateUiState(isShown);
    if (isShown) ShowCurrencyUI();
}

}  // namespace Zadodir
