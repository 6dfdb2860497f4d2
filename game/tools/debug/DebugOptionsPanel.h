// The testers' panel: lists options, and shows pinned ones beside the game. Ctrl+F1, or three fingers resting on the
// screen, open and close it.
#pragma once

#include "game/core/bundles/KeptAsset.h"
#include "game/tools/debug/DebugOption.h"

namespace Engine {
class Template;
}

namespace Zadodir {

class DebugPanelView;

class DebugOptionsPanel final : public Engine::Component {
public:
    using Option = std::shared_ptr<const DebugOption>;
    static constexpr float LongHold = 0.5f;  // seconds for which three fingers must rest
    static constexpr int DefaultOrder = -1;  // puts a new pin after the others

    // Creates the object DebugPanel with the panel if there is none.
    static DebugOptionsPanel& Instance();

    // ---- Options. The lowest SortPriority comes first; among equals, the options added last.
    void Add(IDebugOptions& container);
    void Remove(const IDebugOptions& container);
    void Add(const Option& option) { Insert({option}, nullptr); }
    void Remove(const Option& option);
    std::vector<Option> Options() const;
    bool Lists(const Option& option) const { return std::ranges::count(_entries, option, &Entry::What) > 0; }
    Option Find(std::string_view memberOrName) const;  // throws when there is none
    void Refresh();
    Engine::Listeners<> OptionsUpdated;

    // ---- Pins. An option that leaves the list loses its pin; DebugHolder saves and restores them.
    bool IsPinned(const Option& option) const;
    void Pin(const Option& option, int order = DefaultOrder);
    void Unpin(const Option& option);
    const std::vector<Option>& Pinned() const { return _pinned; }
    void TogglePin(const Option& option);
    void UnpinAll();
    Engine::Callback<> PinActionCommitted;  // called by TogglePin when the pin has changed
    Engine::Callback<> UnpinAllClicked;     // called by UnpinAll before the pins are removed

    bool IsOpen() const { return _isOpen; }
    void Toggle();
    void Close();

    static void Describe(Engine::Fields<DebugOptionsPanel>&) {}

    void Created() override;
    void Step() override;
    void Disabled() override;

private:
    struct Entry {
        Option What;
        const IDebugOptions* From;  // the container of the option; null if the option was added alone
    };

    void Insert(const std::vector<Option>& options, const IDebugOptions* from);
    template <class Fits>
    void RemoveWhere(const Fits& fits);
    bool IsCalledByFingers();
    void HoldKitchen(bool holds);
    void Show();

    std::vector<Entry> _entries;
    std::vector<Option> _pinned;
    bool _isOpen = false;
    float _heldFor = 0;  // how long three fingers have rested, in seconds
    KeptAsset<Engine::Template> _look{"debug", "DebugPanelView", "DebugOptionsPanel"};
    bool _isLoading = false;
    Engine::Ref<DebugPanelView> _view;
};

}  // namespace Zadodir
