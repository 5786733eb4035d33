#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/ui/button/Button.h"

namespace quill {

class CardImageLocationRepository;
class CardImageRepository;
class GetCardInfo;
class LocalizedCMSText;
class Spell;
class SpellModel;

/// A card as small as the row of a deck needs it: face, cost and a short title. Further copies lie
/// behind it. It shows what DrawMiniCard hands it and looks nothing up.
class MiniCard : public Button {
public:
    static constexpr double WIDTH = 117;
    static constexpr double HEIGHT = 125;

    void postConstruct();

    std::string spellName;
    std::string version;

    void setLetters(const std::string& title, const std::string& cost);
    void setFoil(bool isFoil);
    void setQuantity(std::int32_t quantity);
    std::int32_t quantity() const { return quantity_; }
    /// Null takes the last one away.
    void setPicture(const std::shared_ptr<platform::DisplayObject>& picture);
    /// Its place stays empty while the card itself is on its way.
    void invisMode(bool hidden) { face_->setVisible(!hidden); }

private:
    void showCopies();

    std::shared_ptr<Group> face_;
    std::shared_ptr<Group> picture_;
    std::shared_ptr<Group> frames_;
    std::shared_ptr<platform::Text> cost_;
    std::shared_ptr<platform::Text> title_;
    std::shared_ptr<platform::Text> count_;
    bool isFoil_ = false;
    std::int32_t quantity_ = 0;
};

class DrawMiniCard {
public:
    using Card = std::shared_ptr<MiniCard>;

    /// Without a name it shows nothing.
    Card create(const std::string& card, std::int32_t quantity, const std::string& version) const;
    void update(MiniCard& shown, const std::string& card, std::int32_t quantity,
                const std::string& version) const;
    /// Another one of the same card, in the same place.
    Card createCopy(const MiniCard& source) const;

private:
    std::string titleOf(const Spell& card, const std::string& version) const;
    void drawPicture(MiniCard& shown, const Spell& card) const;

    Inject<CardImageLocationRepository> places_;
    Inject<CardImageRepository> pictures_;
    Inject<Drawer> drawer_;
    Inject<GetCardInfo> info_;
    Inject<LocalizedCMSText> texts_;
    Inject<SpellModel> spells_;
};

}  // namespace quill
