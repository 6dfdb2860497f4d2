// In this window the player chooses the look of an item. A selected look is shown in the room at once.
#pragma once

#include "game/core/sound/SoundId.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/GoesBack.h"

namespace Zadodir {

class ImageWrapper;
class TextWrapper;

class ImprovementVariantButton final : public ButtonWrapper {
public:
    Engine::Ref<ImageWrapper> Icon, BackImage;
    std::shared_ptr<const Engine::Sprite> BaseBack, SelectedBack, PremiumBack;
    Engine::Ref<Engine::Object> PremiumGlow;
    Engine::Ref<Engine::Object> Price;
    Engine::Ref<TextWrapper> PriceText;

    const std::optional<Zadodir::ImprovementVariant>& ImprovementVariant() const { return _variant; }
    void Setup(const Zadodir::ImprovementVariant& variant);
    int32_t PriceToPay() const;  // below 0 if the look is free or was bought
    void SetSelected(bool selected);
    void ShowPreview();  // shows no picture while the previews are still being loaded
    void HidePremiumGlow() { PremiumGlow->SetActive(false); }
    void DeInit();

    static void Describe(Engine::Fields<ImprovementVariantButton>& f);

private:
    std::optional<Zadodir::ImprovementVariant> _variant;
};

class ImprovementWindow final : public BaseManagedWindow, public GoesBack {
public:
    using Task = std::shared_ptr<const TaskInfo>;

    Engine::Ref<ButtonWrapper> Accept, Cancel;
    // Shown on the accept button: `Buy` if the selected look has to be paid for, otherwise `Choose`.
    Engine::Ref<Engine::Object> Choose, Buy;
    Engine::Ref<TextWrapper> Cost;
    SoundId ApplyImprovementSound{"Stamp"};

    const std::vector<Engine::Ref<ImprovementVariantButton>>& Items() const { return _items; }
    void Setup(const std::string& improvement);  // to change the look of an item
    void Setup(const Task& task);                // to complete a task
    void OnClickCancel() { HideWindow(); }

    void GoBack() override { OnClickCancel(); }
    void UpdateUiState(bool isShown) override;
    void InitWindow() override;
    void DeInitWindow() override;

    static void Describe(Engine::Fields<ImprovementWindow>& f);

private:
    void Setup(const std::string& improvementName, const ImprovementItemState* state,
               const std::vector<ImprovementVariant>& variants, const Task& task);
    void SetupButtons(const std::string& improvementName);
    void Select(const Engine::Ref<ImprovementVariantButton>& item);
    void OnClickAccept();
    void ApplyImprovement();
    static bool ApplyAndPay(const ImprovementVariant& look, const Task& task);
    void HideWindow();
    void ReturnImprovementBack();
    void ShowCurrencyUI();
    static bool HasBoughtAllPremiumVariants(const std::vector<ImprovementVariant>& variants);

    std::vector<Engine::Ref<ImprovementVariantButton>> _items;
    std::vector<ImprovementVariant> _variants;
    Task _taskInfo;
    Engine::Ref<ImprovementVariantButton> _currSelected;
};

}  // namespace Zadodir
