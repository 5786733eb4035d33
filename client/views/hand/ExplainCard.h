#pragma once

#include <memory>

#include "base/BusListener.h"

namespace quill {

class CardSprite;
class CombatObjectDisplay;
class HelperBox;
class Injector;
class UIScaling;

/// Explains the card of the hand that the player takes up to read it, and lets nothing of the board
/// look out from behind it.
class ExplainCard : public BusListener {
public:
    void show(const std::shared_ptr<CardSprite>& card);
    void hide();

private:
    void clear(const std::shared_ptr<CardSprite>& card);
    void open(const std::shared_ptr<CardSprite>& card);

    Inject<CombatObjectDisplay> board_;
    Inject<Injector> injector_;
    Inject<UIScaling> scaling_;
    std::shared_ptr<HelperBox> box_;
};

}  // namespace quill
