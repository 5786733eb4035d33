#include "client/views/decks/MiniCard.h"

#include "client/core/cards/CardImageRepository.h"
#include "client/core/content/LocalizedCMSText.h"
#include "platform/display/Image.h"
#include "rules/state/cards/CardImageLocationRepository.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(MiniCard)
INJECTABLE(DrawMiniCard)

namespace {

constexpr platform::Rectangle WINDOW{6, 5, 105, 115};  // through which one sees the picture
constexpr double PICTURE_HEIGHT = 109;
constexpr platform::Point PICTURE{-25, 8};
constexpr platform::Point COST{20, 21};
constexpr platform::Point TITLE{58, 107};
constexpr double TITLE_WIDTH = 95;
constexpr double TITLE_SIZE = 18;
constexpr double BEHIND = 8;  // how far each further copy looks out
constexpr platform::Point COUNT{92, 24};

}  // namespace

void MiniCard::postConstruct() {
    Button::postConstruct();
    face_ = addGroup();
    picture_ = face_->addGroup();
    picture_->setClip(WINDOW);
    frames_ = face_->addGroup();
    cost_ = face_->addLabel("", COST.x, COST.y, {.size = 26});
    title_ = face_->addLabel("", TITLE.x, TITLE.y, {.size = TITLE_SIZE, .widest = TITLE_WIDTH});
    count_ = face_->addLabel("", COUNT.x, COUNT.y, {.size = 24});
}

void MiniCard::setLetters(const std::string& title, const std::string& cost) {
    cost_->setText(cost);
    title_->setText(title);
}

void MiniCard::setFoil(bool isFoil) {
    isFoil_ = isFoil;
    showCopies();
}

void MiniCard::setQuantity(std::int32_t quantity) {
    if (quantity == quantity_) return;
    quantity_ = quantity;
    showCopies();
}

void MiniCard::showCopies() {
    frames_->removeChildren(true);
    frames_->addImage("miniCard_neutral");
    if (isFoil_) frames_->addImage("miniCard_foil");
    const std::string kind = isFoil_ ? "miniCard_foil" : "miniCard_neutral";
    if (quantity_ == 2) frames_->addImage(kind + "_quant2", 0, -BEHIND);
    if (quantity_ > 2) frames_->addImage(kind + "_quant3", 0, -2 * BEHIND);
    count_->setText(quantity_ > 1 ? "x" + std::to_string(quantity_) : "");
}

void MiniCard::setPicture(const std::shared_ptr<platform::DisplayObject>& picture) {
    picture_->removeChildren(true);
    if (picture) picture_->addChild(picture);
}

DrawMiniCard::Card DrawMiniCard::create(const std::string& card, std::int32_t quantity,
                                        const std::string& version) const {
    const auto shown = drawer_->injector().instantiate<MiniCard>();
    update(*shown, card, quantity, version);
    return shown;
}

DrawMiniCard::Card DrawMiniCard::createCopy(const MiniCard& source) const {
    const auto copy = create(source.spellName, source.quantity(), source.version);
    copy->moveTo(source.x(), source.y());
    return copy;
}

void DrawMiniCard::update(MiniCard& shown, const std::string& name, std::int32_t quantity,
                          const std::string& version) const {
    if (name.empty()) return;
    shown.setQuantity(quantity);
    if (shown.spellName == name) return;
    shown.spellName = name;
    shown.version = version;
    shown.setFoil(GetCardInfo::isShinyFromName(name));
    shown.setPicture(nullptr);
    const Spell* card = spells_->getSpell(name, version);
    if (!card) return shown.setLetters("", "");
    shown.setLetters(titleOf(*card, version), std::to_string(card->cost));
    drawPicture(shown, *card);
}

std::string DrawMiniCard::titleOf(const Spell& card, const std::string& version) const {
    const std::string& source = GetCardInfo::getSourceNameFromSpell(card);
    const std::string title = texts_->getAndParse("spell.smallTitle." + source, version);
    return title.empty() ? texts_->getAndParse("spell.title." + source, version) : title;
}

void DrawMiniCard::drawPicture(MiniCard& shown, const Spell& card) const {
    const std::string base = GetCardInfo::getBaseSpellName(card.name);
    const std::int32_t left = card.smallArtOffsetX;
    const platform::Point place{PICTURE.x + (left != 0 ? left : places_->getOffsetX(base)),
                                PICTURE.y + places_->getOffsetY(base)};
    const double height = PICTURE_HEIGHT * places_->getOffsetScale(base);
    const std::string file = info_->getImageFromName(card.name, shown.version);
    const auto show = [&shown, &pictures = *pictures_, place, height, file, name = card.name] {
        if (shown.spellName != name) return;
        const auto picture = std::make_shared<platform::Image>(pictures.findTexture(file));
        picture->setScale(height / picture->height());
        picture->moveTo(place.x, place.y);
        shown.setPicture(picture);
    };
    pictures_->loadTexture(file, shown.life().guard(show));
}

}  // namespace quill
