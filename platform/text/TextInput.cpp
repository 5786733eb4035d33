/*
 * Runs a text field on the overlay. Keys, typed text and pointer events of the stage reach Parts,
 * which changes the LineEdit and then has the FieldView show it. A key press and the characters it
 * writes are separate events, tied together by ignoresTyping. Fields share only the overlay, where
 * the one that takes the focus announces itself and the others let go. Listeners may destroy the
 * field while it is telling them something, so code that goes on afterwards has to watch its life.
 */
#include "platform/text/TextInput.h"

#include "platform/app/NativeStage.h"
#include "platform/data/Encoding.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/text/Characters.h"
#include "platform/text/FieldView.h"
#include "platform/text/LineEdit.h"

namespace platform {

namespace {

/// Told on the overlay by the field that takes the focus; its data is that field.
constexpr Event<const TextInput*> FOCUS_TAKEN{"textFocus"};

}  // namespace

struct TextInput::Parts {
    Parts(TextInput& input, NativeStage& stage, Display& display, Fonts& fonts,
          const TextInputOptions& options);

    // Has to follow each change of the edit, the password flag or the focus, as the view gets them
    // here.
    void show() { view.show(edit, password, focused); }
    void setFocus(bool focus);

    void keyDown(Key& key);
    void keyUp(Key& key);
    void typed(const TypedText& text);
    void type(std::string_view text);
    void act(const Key& key);
    int lastTyped() const;
    void move(const Key& key);
    void useClipboard(int code);

    void pointerDown(const Pointer& pointer);
    void pointerMoved(const Pointer& pointer);

    TextInput& owner;
    NativeStage& native;
    std::shared_ptr<Container> overlay;
    LineEdit edit;
    FieldView view;
    Rectangle place;
    bool password;
    bool focused = false;
    bool dragging = false;
    bool ignoresTyping = false;  // a listener has kept the key from writing
    // Declared last and so destroyed first, before the members that its listeners use.
    Lifetime life;
};

TextInput::Parts::Parts(TextInput& input, NativeStage& stage, Display& display, Fonts& fonts,
                        const TextInputOptions& options)
    : owner(input),
      native(stage),
      overlay(display.overlay()),
      view(fonts, options),
      place(options.place),
      password(options.password) {
    edit.rule = TypingRule(options.restrict);
    edit.maxChars = options.maxChars;
    native.listen(StageEvent::KEY_DOWN, life, this, &Parts::keyDown);
    native.listen(StageEvent::KEY_UP, life, this, &Parts::keyUp);
    native.listen(StageEvent::TEXT_TYPED, life, this, &Parts::typed);
    native.listen(StageEvent::POINTER_DOWN, life, this, &Parts::pointerDown);
    native.listen(StageEvent::POINTER_MOVED, life, this, &Parts::pointerMoved);
    native.listen(StageEvent::POINTER_UP, life, [this] { dragging = false; });
    overlay->events().listen(FOCUS_TAKEN, life, [this](const TextInput* field) {
        // The field hears its own announcement too and must not drop the focus that it is just
        // taking.
        if (field != &owner) setFocus(false);
    });
    overlay->addChild(view.container());
    show();
}

void TextInput::Parts::setFocus(bool focus) {
    if (focus == focused) return;
    // Comes before startTextInput(): the field that had the focus answers with stopTextInput(),
    // which would otherwise end the input begun here.
    if (focus) overlay->tell(FOCUS_TAKEN, &owner);
    focused = focus;
    dragging = false;
    // Nobody sees where they would go on.
    if (focus && password) edit.selectAll();
    if (focus) {
        native.startTextInput(static_cast<int>(place.x), static_cast<int>(place.y),
                              static_cast<int>(place.width), static_cast<int>(place.height));
    } else {
        native.stopTextInput();
    }
    show();
    // Sent last, when the state is complete, since a listener may destroy the field.
    if (focus) owner.send(FOCUS_IN);
}

void TextInput::Parts::keyDown(Key& key) {
    if (!focused) return;
    // Listeners of KEY_DOWN don't hear of this key while the field has the focus.
    if (key.code == KeyCode::ESCAPE) return setFocus(false);
    // A listener may close the screen that the field belongs to.
    const auto alive = life.watch();
    owner.send(KEY_DOWN, key);
    if (alive.expired()) return;
    // Kept for typed(), which gets the characters of this key in an event of their own; keyUp()
    // clears it.
    ignoresTyping = key.defaultPrevented;
    // The focus is asked again, because a listener may have taken it away.
    if (focused && !key.defaultPrevented) act(key);
}

void TextInput::Parts::keyUp(Key& key) {
    // Cleared even without the focus, or a key kept back before the focus went would still silence
    // the field when it returns.
    ignoresTyping = false;
    if (focused) owner.send(KEY_UP, key);
}

void TextInput::Parts::typed(const TypedText& text) {
    if (!focused || ignoresTyping) return;
    type(text.text);
}

// Serves both typing and pasting, so the same rule and limit hold for both. A refusal is told
// after the view is up to date.
void TextInput::Parts::type(std::string_view text) {
    const bool isAllowed = edit.type(toCodePoints(text));
    show();
    if (!isAllowed) owner.send(REFUSED);
}

/// Marks are taken back one by one, as they were typed; a picture goes whole.
int TextInput::Parts::lastTyped() const {
    // Nothing stands before the caret, so the selection that act() makes from this stays empty.
    if (edit.caret() == 0) return 0;
    const int begin = view.letterBegin(edit.caret());
    // For e and U+0301 with the caret at 2 this gives 1, and only the mark goes. For a picture of
    // three characters with the caret at 3 it gives 0.
    return isEmoji(edit.text()[begin]) ? begin : edit.caret() - 1;
}

void TextInput::Parts::act(const Key& key) {
    // Returns at once, since type() shows the result itself and may end with an event.
    if (key.control && key.code == 'V') return type(native.clipboard());
    switch (key.code) {
        case KeyCode::BACKSPACE:
            // With nothing selected, the part to erase is selected first, so both cases end in
            // eraseSelection().
            if (!edit.hasSelection()) edit.moveTo(lastTyped(), true);
            edit.eraseSelection();
            break;
        case KeyCode::DELETE:
            // Forwards a letter goes with all its marks, unlike with backspace.
            if (!edit.hasSelection()) edit.moveTo(view.letterEnd(edit.caret()), true);
            edit.eraseSelection();
            break;
        default:
            if (key.control) {
                useClipboard(key.code);
            } else {
                move(key);
            }
    }
    show();
}

void TextInput::Parts::move(const Key& key) {
    const int end = static_cast<int>(edit.text().size());
    // An arrow without shift leaves a selection at its edge: with 2 to 5 selected, left goes to 2
    // and right to 5, wherever the caret was.
    const bool collapses = edit.hasSelection() && !key.shift;
    switch (key.code) {
        case KeyCode::LEFT:
            // The view finds the next place, because one letter may take several characters.
            edit.moveTo(collapses ? edit.selectionBegin() : view.step(edit.caret(), false),
                        key.shift);
            break;
        case KeyCode::RIGHT:
            edit.moveTo(collapses ? edit.selectionEnd() : view.step(edit.caret(), true), key.shift);
            break;
        case KeyCode::HOME:
        case KeyCode::UP:
            edit.moveTo(0, key.shift);
            break;
        case KeyCode::END:
        case KeyCode::DOWN:
            edit.moveTo(end, key.shift);
            break;
    }
}

void TextInput::Parts::useClipboard(int code) {
    if (code == 'A') edit.selectAll();
    // A password can't be read, so it can't be copied either.
    if ((code != 'C' && code != 'X') || !edit.hasSelection() || password) return;
    // Copied before it is erased, as selected() would have nothing left to give.
    native.setClipboard(toUtf8(edit.selected()));
    if (code == 'X') edit.eraseSelection();
}

void TextInput::Parts::pointerDown(const Pointer& pointer) {
    const DisplayObject* touched = overlay->hitTest({pointer.x, pointer.y});
    const bool isHere = touched == &view.ground();
    const auto alive = life.watch();
    // The focus may move a long text.
    const int letter = view.placeAt(pointer.x);
    // A press anywhere else takes the focus away.
    setFocus(isHere);
    // Taking the focus sends FOCUS_IN, whose listener may have destroyed the field.
    if (!isHere || alive.expired()) return;
    // Set only now, as setFocus() clears it when the focus changes.
    dragging = true;
    // Also replaces the selection of everything that a password field makes when it gets the
    // focus.
    edit.moveTo(letter, false);
    show();
}

void TextInput::Parts::pointerMoved(const Pointer& pointer) {
    if (!dragging) return;
    // Moves one end of the selection; the other stays where the pointer went down.
    edit.moveTo(view.placeAt(pointer.x), true);
    show();
}

TextInput::TextInput(NativeStage& native, Display& display, Fonts& fonts, TextInputOptions options)
    : parts_(std::make_unique<Parts>(*this, native, display, fonts, options)) {}

TextInput::~TextInput() {
    // Only the field with the focus may stop the input, or it would end that of another field.
    if (parts_->focused) parts_->native.stopTextInput();
    // The overlay was given the container and would go on showing it.
    parts_->view.container()->removeFromParent();
}

std::string TextInput::text() const { return toUtf8(parts_->edit.text()); }

void TextInput::setText(std::string text) {
    parts_->edit.setText(toCodePoints(text));
    parts_->show();
}

void TextInput::setPlace(Rectangle place, double fontSize) {
    parts_->place = place;
    parts_->view.setPlace(place, fontSize);
    parts_->show();
}

// A hidden field gives up the focus, and focus() does nothing until it is shown again.
void TextInput::setVisible(bool visible) {
    parts_->view.container()->setVisible(visible);
    if (!visible) blur();
}

bool TextInput::visible() const { return parts_->view.container()->visible(); }

int TextInput::maxChars() const { return parts_->edit.maxChars; }
void TextInput::setMaxChars(int count) { parts_->edit.maxChars = count; }
void TextInput::setRestrict(std::string_view pattern) { parts_->edit.rule = TypingRule(pattern); }

void TextInput::setPassword(bool password) {
    parts_->password = password;
    parts_->show();
}

void TextInput::focus() {
    if (visible()) parts_->setFocus(true);
}

void TextInput::selectAll() {
    parts_->edit.selectAll();
    parts_->show();
}

void TextInput::blur() { parts_->setFocus(false); }
bool TextInput::hasFocus() const { return parts_->focused; }

}  // namespace platform
