#pragma once

#include <memory>

#include "base/BusListener.h"

namespace quill {

class CardSprite;
class HelperBox;
class Injector;

/// Explains the card of the hand that the player takes up to read it.
class ExplainCard : public BusListener {
public:
    void show(const std::shared_ptr<CardSprite>& card);
    void hide();

private:
    void open(const std::shared_ptr<CardSprite>& card);

    Inject<Injector> injector_;
    std::shared_ptr<HelperBox> box_;
};

}  // namespace quill
