#pragma once

#include <memory>

#include "base/Inject.h"
#include "client/framework/input/ICustomTextInput.h"

namespace platform {
class Display;
class Fonts;
class NativeStage;
class TextInput;
}  // namespace platform

namespace quill {

/// The text field of the system's window.
class MobileTextInput : public ICustomTextInput {
public:
    MobileTextInput();
    ~MobileTextInput() override;

    void load(const CustomTextInputOpts& options) override;
    void moveTo(const CustomTextInputOpts& options) override;
    void activate() override;
    void deactivate() override;
    void setDisplayAsPassword(bool hidden) override;
    std::string text() const override;
    void setText(const std::string& text) override;
    std::int32_t maxChars() const override;
    void setMaxChars(std::int32_t count) override;
    void focus() override;
    void selectAll() override;
    void setVisible(bool visible) override;
    void setRestrict(std::string_view pattern) override;
    platform::EventDispatcher& events() override;

private:
    Inject<platform::Display> display_;
    Inject<platform::Fonts> fonts_;
    Inject<platform::NativeStage> stage_;
    std::unique_ptr<platform::TextInput> field_;
    bool active_ = false;
    bool visible_ = true;
};

}  // namespace quill
