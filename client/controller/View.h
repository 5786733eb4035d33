#pragma once

#include "client/controller/WindowEvent.h"
#include "platform/display/Container.h"
#include "platform/events/Event.h"

namespace quill {

/// What the controllers ask of a screen or a popup window. It loads from a later frame than the one
/// that made it.
class View : public platform::Container {
public:
    using Root = View;  // as which screens and windows are made

    /// Told once, when isLoaded() becomes true.
    static constexpr platform::Event<> LOADED{"__loaded"};

    virtual bool isLoaded() const = 0;
    /// Whether it is on its way out and only seen for a moment more.
    virtual bool isClosing() const { return false; }
    /// Who wanted to hear how this dialog ends hears nothing more.
    void forgetResultListeners() {
        for (const auto& result : {WindowResult::CONFIRMED, WindowResult::CANCELLED_WITH_BUTTON,
                                   WindowResult::CLOSED, WindowResult::CANCELLED}) {
            events().unlistenAll(result);
        }
    }
    /// Releases the pictures that this screen doesn't need; called when it is displayed.
    virtual void disposeUnusedAssets() = 0;

    /// What a window was opened with.
    const DataMapPtr& externalData() const { return externalData_; }
    virtual void setExternalData(DataMapPtr data) { externalData_ = std::move(data); }

private:
    DataMapPtr externalData_;
};

}  // namespace quill
