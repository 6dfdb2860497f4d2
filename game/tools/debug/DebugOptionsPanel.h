// The testers' panel: lists what it was given, and keeps pinned options on the screen beside the game. Ctrl+F1 opens it, and
// so do three fingers that rest on the screen; both close it again.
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
    static constexpr float LongHold = 0.5f;  // seconds
    static constexpr int DefaultOrder = -1;  // behind those that are pinned already

    // On the object DebugPanel, which comes with the first scene.
    static DebugOptionsPanel& Instance();

    // ---- What it lists: the latest first, and of a category those with the lowest priority
    void Add(IDebugOptions& container);
    void Remove(const IDebugOptions& container);
    void Add(const Option& option) { Insert({option}, nullptr); }
    void Remove(const Option& option);
    std::vector<Option> Options() const;
    bool Lists(const Option& option) const { return std::ranges::count(_entries, option, &Entry::What) > 0; }
    Option Find(std::string_view memberOrName) const;  // none: throws
    void Refresh();                                    // the values have changed
    Engine::Listeners<> OptionsUpdated;                // the list has

    // ---- Pins last until the option leaves the list; whoever wants them back keeps a record.
    bool IsPinned(const Option& option) const;
    void Pin(const Option& option, int order = DefaultOrder);
    void Unpin(const Option& option);
    const std::vector<Option>& Pinned() const { return _pinned; }
    void TogglePin(const Option& option);   // by a tester
    void UnpinAll();                        // the same
    Engine::Callback<> PinActionCommitted;  // when a tester has pinned or unpinned one
    Engine::Callback<> UnpinAllClicked;     // before all are unpinned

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
        const IDebugOptions* From;  // nobody: it was added by itself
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
    float _heldFor = 0;  // seconds
    KeptAsset<Engine::Template> _look{"debug", "DebugPanelView", "DebugOptionsPanel"};
    bool _isLoading = false;
    Engine::Ref<DebugPanelView> _view;  // made when there is something to show
};

}  // namespace Zadodir
