#pragma once

#include <memory>
#include <string>

#include "client/ui/button/Button.h"

namespace quill {

/// A button with a label.
class BitmapTextButton : public Button {
public:
    explicit BitmapTextButton(std::shared_ptr<platform::Text> label);

    const std::string& text() const { return label_->text(); }
    /// The label takes the size that it was made with, or a smaller one where it is too long.
    void setText(std::string text);
    platform::Text& label() const { return *label_; }
    void setBackground(const std::shared_ptr<platform::DisplayObject>& background) override;
    /// For a round button, which has little room for words: a picture with a sign for its face, and
    /// with a ribbon at its foot, on which the label is written.
    void hangSign(const std::shared_ptr<platform::DisplayObject>& sign);

protected:
    platform::Point middle() const override;

private:
    void fitLabel();
    void updateSpinner() override { label_->setVisible(!spinning()); }

    std::shared_ptr<platform::Text> label_;
    std::shared_ptr<platform::DisplayObject> sign_;
};

}  // namespace quill
