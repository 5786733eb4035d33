#include "client/views/tooltips/StatusView.h"

#include <algorithm>
#include <functional>

#include "client/core/emotes/Emotes.h"
#include "client/core/looks/LookTables.h"
#include "client/core/match/SpellCounts.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/ui/button/BitmapTextButton.h"
#include "platform/data/Numbers.h"
#include "platform/display/Texture.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/hand/DrawCardsFromCount.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectInstance.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StatusView)
INJECTABLE(TooltipTexts)

namespace {

constexpr std::string_view VALUE = "{$}";
constexpr std::string_view STACK = "{stack}";

PieceEffects entriesOf(const Piece& piece, const Effect& effect) {
    PieceEffects entries = piece->getRawEffects();
    std::erase_if(entries, [&](const PieceEffect& entry) { return entry->name != effect.name; });
    return entries;
}

std::int32_t stackOf(const Effect& effect, const EffectInstance& entry) {
    return entry.duration > 0 ? std::min(entry.stack, effect.getStack(entry.effect)) : 0;
}

/// The first placeholder gets the number of the first entry, and so on.
void fill(std::string& text, std::string_view placeholder, const PieceEffects& entries,
          const std::function<std::int32_t(const EffectInstance&)>& number) {
    for (const PieceEffect& entry : entries) {
        const auto place = text.find(placeholder);
        if (place == std::string::npos) return;
        text.replace(place, placeholder.size(), std::to_string(number(*entry)));
    }
}

constexpr const char* ICONS = "ui-effectIcon";

constexpr double MARGIN = 20;
constexpr double BORDER = 50;  // of the page, with its curls
constexpr double LEAST_HEIGHT = 130;
constexpr double MOST_HEIGHT = 392;

constexpr double GAP = 8;
constexpr double ICON_GAP = 6;
constexpr double EMOTE_WIDTH = 116;
constexpr platform::Point EMOTE_PITCH{122, 50};

}  // namespace

std::string TooltipTexts::raw(const Effect& effect) const {
    return content_->text("effect.desc." + effect.name);
}

std::int32_t TooltipTexts::countEffect(const Piece& piece, const Effect& effect) const {
    // Whoever charges doesn't have to wait, and whoever can't attack waits for nothing.
    const bool isWaiting =
        attributes_->hasJustArrived(piece) && attributes_->attackDamage(piece) > 0;
    if (effect.find("summon_sick_attack") && !isWaiting) return 0;
    const std::string text = raw(effect);
    if (text.find(VALUE) != text.npos || text.find(STACK) != text.npos) return 1;
    std::int32_t most = 1;
    for (const PieceEffect& entry : entriesOf(piece, effect)) most = std::max(most, entry->stack);
    return most;
}

std::string TooltipTexts::effect(const Piece& piece, const Effect& effect) const {
    std::string text = raw(effect);
    const PieceEffects entries = entriesOf(piece, effect);
    fill(text, VALUE, entries, [&](const EffectInstance& entry) {
        return platform::toInt32(entry.value * stackOf(effect, entry));
    });
    fill(text, STACK, entries, [&](const EffectInstance& entry) { return stackOf(effect, entry); });
    return text;
}

std::string TooltipTexts::deck(bool isOwn) const {
    const Match& match = *match_->current();
    const std::string player = isOwn ? player_->id() : match.getOpponent(player_->id());
    std::string text;
    if (isOwn) {
        const std::string label =
            match.deckLabel.empty() ? texts_->getText("tooltip.castle.default") : match.deckLabel;
        text = texts_->getText("tooltip.deckName", {label}) + "\n";
    }
    text += factions(player) + "\n" +
            texts_->getText("tooltip.cards", {std::to_string(cards_->get(player))});
    return draws_->hasPart(player) ? text + "\n" + texts_->getText("tooltip.halfCard") : text;
}

std::string TooltipTexts::factions(std::string_view player) const {
    const auto& names = match_->current()->teamsOf(player);
    if (names.size() > 2) return {};
    std::string text;
    for (const std::string& name : names) {
        const std::string shown = content_->text("team." + name);
        text += (text.empty() ? "" : " / ") + (shown.empty() ? name : shown);
    }
    return text;
}

void StatusView::showDeck(bool isOwn) {
    clear();
    addTitle("tooltip.deck.title");
    addParagraph(words_->deck(isOwn));
    addPage();
}

bool StatusView::showPiece(const Piece& piece) {
    clear();
    const bool isCastle = piece->name() == "castle";
    const bool isOwn = piece->owner() == player_->id();
    const std::string castle = isOwn ? "tooltip.yourCastle" : "tooltip.enemyCastle";
    addTitle(isCastle ? castle + ".title" : "tooltip.status");
    if (isCastle) addParagraph(text(castle + ".desc"));
    const bool hasEffects = addEffects(piece);
    if (isCastle) isOwn ? addEmotes() : addMute();
    addPage();
    return hasEffects;
}

void StatusView::clear() {
    removeChildren(true);
    y_ = MARGIN;
}

std::string StatusView::text(const std::string& key) const { return texts_->getText(key); }

void StatusView::addTitle(const std::string& key) {
    addText(text(key), 0, y_, {.size = 24, .width = WIDTH});
    y_ += 36;
}

void StatusView::addParagraph(const std::string& words) {
    const auto paragraph = addText(
        words, MARGIN, y_, {.size = 20, .color = Letters::BROWN, .width = WIDTH - 2 * MARGIN});
    y_ += paragraph->measure().height + GAP;
}

void StatusView::addEmotes() {
    const double left = (WIDTH - EMOTE_PITCH.x - EMOTE_WIDTH) / 2;
    for (std::size_t i = 0; i < EmoteModel::EMOTES.size(); ++i) {
        const std::string emote(EmoteModel::EMOTES[i]);
        addButton("emoteButton", text("emote.button." + emote),
                  left + EMOTE_PITCH.x * double(i % 2), y_ + EMOTE_PITCH.y * double(i / 2),
                  {.size = 22}, [this, emote] { emotes_->execute(emote); });
    }
    y_ += EMOTE_PITCH.y * double((EmoteModel::EMOTES.size() + 1) / 2);
}

void StatusView::addMute() {
    if (!mute_->showMuteToggle()) return;
    const auto label = [this] {
        return text(mute_->isMuted() ? "emote.mute.off" : "emote.mute.on");
    };
    const auto button =
        addButton("emoteButton", label(), (WIDTH - EMOTE_WIDTH) / 2, y_, {.size = 22}, {});
    button->addClickCallback([this, label, &button = *button] {
        mute_->toggle();
        button.setText(label());
    });
    y_ += EMOTE_PITCH.y;
}

bool StatusView::addEffects(const Piece& piece) {
    bool isAny = false;
    for (const Effect* const effect : effects_->getAll(piece)) {
        const auto icon = effect ? iconOf(piece, *effect) : nullptr;
        if (!icon) continue;
        for (int i = words_->countEffect(piece, *effect); i > 0; --i) {
            isAny = true;
            addEffect(icon, words_->effect(piece, *effect));
        }
    }
    return isAny;
}

std::shared_ptr<platform::Texture> StatusView::iconOf(const Piece& piece,
                                                      const Effect& effect) const {
    const EffectIconData* const row = icons_->get(effect.name);
    if (row && row->noTooltip) return nullptr;
    if (row && row->isSecret && piece->owner() != player_->id()) return nullptr;
    if (!effect.icon.empty()) return sheets_->getTexture(ICONS, effect.icon);
    return row && sheets_->has(row->sheet) ? sheets_->getTexture(row->sheet, row->asset) : nullptr;
}

void StatusView::addEffect(const std::shared_ptr<platform::Texture>& icon,
                           const std::string& words) {
    const auto picture = std::make_shared<platform::Image>(icon);
    const double x = MARGIN + picture->width() + ICON_GAP;
    const auto text = drawer_->text(words, {.size = 20,
                                            .color = Letters::BROWN,
                                            .align = platform::TextAlign::LEFT,
                                            .width = WIDTH - MARGIN - x});
    const double height = std::max(picture->height(), text->measure().height);
    if (y_ + height > MOST_HEIGHT - MARGIN) return;  // who has so many can do without it
    add(picture, MARGIN, y_ + (height - picture->height()) / 2);
    add(text, x, y_ + (height - text->measure().height) / 2);
    y_ += height + GAP;
}

void StatusView::addPage() {
    const double height = std::max(LEAST_HEIGHT, y_ + MARGIN - GAP);
    addChildAt(drawer_->box("tooltip-background", WIDTH, height, BORDER), 0);
    setPivot(WIDTH / 2, height / 2);
}

}  // namespace quill
