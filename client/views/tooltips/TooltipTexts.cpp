#include "client/views/tooltips/TooltipTexts.h"

#include <algorithm>
#include <functional>

#include "client/core/content/LocalizedCMSText.h"
#include "client/core/match/SpellsInDeckCountStrategy.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/hand/DrawCardsFromCount.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectInstance.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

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

}  // namespace

std::string TooltipTexts::raw(const Effect& effect) const {
    return content_->text("effect.desc." + effect.name);
}

std::int32_t TooltipTexts::countEffect(const Piece& piece, const Effect& effect) const {
    // Whoever charges doesn't have to wait.
    if (effect.find("summon_sick_attack") && !attributes_->hasJustArrived(piece)) return 0;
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

}  // namespace quill
