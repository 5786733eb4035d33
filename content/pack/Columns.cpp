#include "content/pack/Columns.h"

#include <ranges>
#include <utility>

namespace pack {

namespace {

constexpr Rule text() { return {}; }
constexpr Rule flag() { return {.kind = Rule::FLAG}; }
constexpr Rule whole(double least, double most) {
    return {.kind = Rule::WHOLE, .least = least, .most = most};
}
constexpr Rule real(double least, double most) {
    return {.kind = Rule::REAL, .least = least, .most = most};
}
constexpr Rule date() { return {.kind = Rule::DATE}; }
constexpr Rule zone() { return {.kind = Rule::ZONE}; }
constexpr Rule zones() { return {.kind = Rule::ZONES}; }
constexpr Rule name(std::string_view tables) { return {.kind = Rule::NAME, .allowed = tables}; }
constexpr Rule words(std::string_view list) { return {.kind = Rule::WORDS, .allowed = list}; }

constexpr Rule copies() { return Rule{.kind = Rule::COPIES}.list(); }
constexpr Rule rewards() { return Rule{.kind = Rule::REWARD}.list(); }

constexpr Rule amount(std::string_view words = {}) {
    return Rule{.kind = Rule::AMOUNT, .allowed = words}.needed();
}

constexpr double MANY = 1e6;

const std::vector<Column> PIECE = {
    {"name", text().needed()},
    {"spell_display combo victory_rush aura last_will_proc", name("Spell")},
    {"health", whole(1, 200).needed()},
    {"physical_damage magic_damage armorV2 resist", whole(0, 50)},
    {"support_cast first_strike block lifesteal main_base", flag()},
    {"max_range", whole(1, 12).needed()},
    {"min_range", whole(0, 12)},
    {"comboTarget", words("enemy")},
    {"synergy_bonus", text()},  // a creature type and an effect, see checkPiece()
    {"graphicOverride", text()},
    {"graphic_shadow_x", whole(-200, 200)},
    {"spriteScale", real(0.1, 10)},
    {"spriteScaleOffset spriteScaleShadowOffset", real(-500, 500)},
    {"special special_value bonusCreatureType bonusCondition", text().list()},
    {"playerEffect bonus", name("Effect").list()},
    {"bonusExtend", words("own enemy onlyEnemy").list()},
    {"castOnSummon initiative last_will", name("Spell").list()},
};

std::vector<Column> pieceAnd(std::vector<Column> more) {
    more.insert(more.begin(), PIECE.begin(), PIECE.end());
    return more;
}

/// Columns that hold the same are written as one, with blanks between their names.
std::vector<TableForm> withSingleColumns(std::vector<TableForm> tables) {
    for (TableForm& table : tables) {
        for (const auto& [names, rule] : std::exchange(table.columns, {})) {
            for (const auto name : std::views::split(names, ' '))
                table.columns.push_back({{name.begin(), name.end()}, rule});
        }
    }
    return tables;
}

}  // namespace

const std::vector<TableForm>& contentTables() {
    static const std::vector<TableForm> TABLES = withSingleColumns({
        {"Building", pieceAnd({
                         {"isObstacle", flag()},
                     })},
        {"Unit", pieceAnd({
                     {"armor heal", whole(0, 50)},
                     {"action_count movement_count", whole(0, 5).needed()},
                     {"movement", whole(0, 7).needed()},
                     {"creatureType", text().joined()},
                     {"awaken monster_played", name("Spell")},
                     {"charge", flag()},
                     {"drag", whole(0, 5000)},  // milliseconds
                     {"aura_graphic graphic_foil sound_override", text()},
                     {"graphic_attack_flyup", whole(0, 5000)},
                 })},
        {"Spell",
         {
             {"name", text().needed()},
             {"cost", whole(0, 20)},
             {"team", name("Team")},
             {"category", words("starter common rare fabled special tournament legendary")},
             {"spell_type graphicOverride spell_animations greed monster_played restrictions",
              text()},
             {"unitOrBuildingDisplay", name("Unit Building")},
             {"target_type",
              words("unit friendlyUnit enemyUnit building friendlyBuilding enemyBuilding target "
                    "all friendlyTarget enemyTarget summoned friendlySummoned enemySummoned "
                    "friendlyCastle enemyCastle area random")},
             {"target_value", text()},  // see checkAim()
             {"target_size", words("1x3 3x3")},
             {"discard", whole(0, 1)},
             {"alt_art_source trapReveal", name("Spell")},
             {"rebound heavy trap mono_faction", flag()},
             {"smallArtOffsetX", whole(-500, 500)},
             {"component", name("SpellComponent").list()},
             {"textValue abilityText faction_component unitType_component", text().list()},
         }},
        {"SpellComponent",
         {
             {"name handler", text().needed()},
             {"targets area command", text()},
             {"v2TargetOptions",
              words("units buildings castle friendly enemy stealthed injured unique previous_list "
                    "random random_area excludePrimary excludeOriginal autoTargetCastle "
                    "castleMagnet creatureType: creatureName: health:")
                  .joined()},
             {"value", text().list()},
             {"modifier", words("suppress_last_will suppress_init died_this_turn").list()},
         }},
        {"Effect",
         {
             {"name", text().needed()},
             {"priority", whole(-1000, 1000)},
             {"icon", text()},
             {"expireTurnEndForTarget", flag()},
             {"effect value", text().list().needed()},
             {"duration stack", whole(1, 9999).list()},
             {"charges", whole(0, 9999).list()},
         }},
        {"Map",
         {
             {"name", text().needed()},
             {"isV2", flag()},
             {"background_image", text()},
             {"side1_buildable side2_buildable mid_spawn teleport_spawn", zone().needed()},
             {"side1_spawn side2_spawn", zones().needed()},
             {"side1_forbid_enemy side2_forbid_enemy", zone()},
         }},
        {"Card",
         {
             {"name", text().needed()},
             {"spell_name", name("Spell").needed()},
             {"set", text()},
             {"exclusive foil_require_base_card isHidden", flag()},
             {"changedOn craftingReleaseDate releaseDate", date()},
             {"shard_sell_price shard_buy_price shard_sell_price_foil shard_buy_price_foil",
              whole(0, MANY)},
         }},
        // Of which chance picks one.
        {"CardGroup",
         {
             {"name", text().needed()},
             {"cards", name("Spell").list().needed()},
         }},
        {"Team",
         {
             {"name", text().needed()},
             {"active", flag()},
             {"ordinal", whole(0, 100)},
             {"gift", copies()},  // what the faction brings when it joins a player
         }},
        {"GameMode",
         {
             {"name", text().needed()},
             {"active live allowDefaultDecks cornerSpawn spawnModeOpposite summonSick_move "
              "summonSick_attack halfAura chargeIgnoreSummonSick",
              flag()},
             {"ordinal", whole(0, 100)},
             {"maxFactions", whole(1, 6).needed()},
             {"exclude_crusaders exclude_pirates exclude_vikings exclude_warlocks exclude_ninjas "
              "exclude_druids",
              name("Spell").joined()},
         }},
        {"GameConfig",
         {
             {"abilityOnCounter alwaysCombo buildingsSpawnByUnits explosiveAnim feb2018fixes "
              "fixHiddenIntent fixMaxHP greedNotScale knockbackBuildings "
              "knockbackFirstStrikeExclude newSuddenDeath noFocusFromStealth noRampageOnCastle "
              "restrictRally revealRandomCards sdTieGameEnabled stealthHint summoningSickness "
              "totalMulligan",
              flag()},
             {"goldLimit newSuddenDeath_damage", whole(0, 100)},
             {"goldUpgradeMax", whole(1, 100).needed()},
             {"maxMovement minMovement", whole(0, 7)},
             {"newSuddenDeath_bonusDraw", whole(0, 10)},
             {"newSuddenDeath_turns remainingTurnsDisplayTurns", whole(0, 1000)},
             {"spellHandMax", whole(1, 20).needed()},
             {"spellHandStartPlayer2", whole(0, 20)},
             {"spellsDrawnPerTurn", whole(1, 10).needed()},
             {"turnTimerRealtimeDisplayAt", whole(0, 600)},
             {"buildingEffectsForbidden", name("Effect").joined()},
         }},
        {"MetaGameConfig",
         {
             {"time", whole(0, 2147483647)},
             {"individualSpellLimit", whole(1, 100).needed()},
             {"cardSellStackThreshold cardChangeBonusDays loadingScreenTipCount", whole(0, 1000)},
             {"deckSizeMinimum sealedDeckMinSize draftMaxWinsPossible", whole(1, 100)},
             {"sealedPriceCP", whole(0, MANY)},
             {"maxDeckSlots", whole(1, 1000).needed()},
             {"startScreen", text()},
         }},
        {"DefaultDeck",
         {
             {"name", text().needed()},
             {"label", text()},
             {"ai dev", flag()},
             {"ordinal", whole(0, 1000)},
             {"team", name("Team").list()},
             {"castle", name("CustomCastle")},
             {"cards", text().list().needed()},  // "card,count"
         }},
        // How a match for learners begins. Side 1 is the player, and moves first.
        {"Scenario",
         {
             {"name", text().needed()},
             {"map", name("Map")},
             {"side1_team side2_team", name("Team").list().needed()},
             {"side1_cards side2_cards", text().list().needed()},  // "card,count", see "hand"
             // So many cards of the deck's top; the others keep their order, too. Without it the
             // deck is shuffled and the hand chosen.
             {"side1_hand side2_hand", whole(0, 9)},
             {"side1_gold side2_gold", whole(0, 9)},  // what a turn brings besides the usual
             // "archer,14,12" or, with its health, "castle,20,12,9"
             {"side1_pieces side2_pieces", text().list()},
         }},
        {"DLC",
         {
             {"name", text().needed()},
             {"type", words("unit unitOnly castle spell set_icon start_screen pack popup")},
         }},
        {"CustomCastle",
         {
             {"name", text().needed()},
             {"isPackReward", flag()},
         }},
        {"CardBundleItem",
         {
             {"name bundle_name", text().needed()},
             {"item", name("Spell").needed()},
             {"quantity", whole(1, 100).needed()},
             {"notInDeck deckOnly", flag()},
         }},
        {"Pack",
         {
             {"name", text().needed()},
             {"graphic", text()},
             {"cards", whole(1, 20).needed()},
             {"sure", whole(0, 20)},  // so many of them are rare or better
             {"cardSet", text()},     // all sets without it
         }},
        // What all packs share, as players are told it, and what else may lie in a quire.
        {"PackOdds",
         {
             {"name", text().needed()},
             {"legendary_per_card fabled_per_card rare_per_card shiny_common shiny_rare "
              "shiny_fabled shiny_legendary",
              real(0, 1).needed()},
             {"points_per_pack castle_per_pack", real(0, 1)},
             {"points", whole(0, MANY)},
         }},
        // What playing brings, and the settings that clients are told.
        {"Economy",
         {
             {"name", text().needed()},
             {"newPlayer", rewards()},
             {"newPlayerCards", copies()},
             {"deckSlots", whole(1, 1000).needed()},
             {"turnsToCount", whole(0, 100)},
             {"secondsToCount", whole(0, 600)},
             {"victoryPoints tiePoints defeatPoints mostPointsADay victoryExperience tieExperience "
              "defeatExperience mostExperienceADay victoryStars defeatStars",
              whole(0, MANY).needed()},
             {"starsKept", real(0, 1)},  // when a season ends
             {"freePack questPack", name("Pack").needed()},
             {"freePackHours questHours timedDealHours", real(1, 1000).needed()},
             {"questsHeld", whole(1, 10).needed()},
             {"timedDealPauseHours", real(0, 1000).needed()},
             {"cpSilverExchangeRate", real(0, 100)},
             {"newQuestSilverPrice promptMyCardsLevel", whole(0, MANY)},
             {"tournamentModeLevel rankingLevel", whole(0, 1000)},
             {"storeFilters", text().joined()},
         }},
        // What happens in a match, and how often, until it pays.
        {"Quest",
         {
             {"name", text().needed()},
             {"counter", words("match win play walk beat heal hit").needed()},
             {"quantity", whole(1, 10000).needed()},
             {"team faction", name("Team")},
             {"creatureType", text()},
             {"card", words("unit building spell trap")},
             {"mode", words("ranked practice tournament")},
             {"cpReward", whole(0, MANY)},
             {"packReward ticketReward priority", whole(0, 100)},
             {"once forbidReplace isElite", flag()},
         }},
        // The experience that leads from the level before to this one. The last row repeats itself.
        {"Level",
         {
             {"name", whole(2, 1000).needed()},
             {"experience", whole(1, MANY).needed()},
             {"reward", rewards()},
         }},
        {"DailyDeal",
         {
             {"name", words("monday tuesday wednesday thursday friday saturday sunday").needed()},
             {"category", words("common rare fabled legendary").needed()},
             {"foil", flag()},
             {"price", whole(1, MANY).needed()},
         }},
        {"SpecialEvent",
         {
             {"name", text().needed()},
             {"type cardSet popup", text()},
             {"starts ends", date().needed()},
             {"storeHeader testMode", flag()},
             {"mascot", name("Unit")},
             {"mascotScale", real(0.1, 10)},
             {"craftMulti_common craftMulti_rare craftMulti_fabled craftMulti_legendary",
              real(0, 10)},
             {"purchaseItem", name("Store")},
             {"cardQuantityDisplay", whole(0, 100)},
         }},
        {"Store",
         {
             {"name type", text().needed()},
             {"ordinal", whole(0, 10000)},
             {"minVersion maxVersion expireTime", whole(0, MANY)},
             {"filters", text().joined()},
             {"price hard_price minPlayTimeHours", real(0, MANY)},
             {"visible production allowQuantity devOnly isTimedDeal showQuantityFlag onePerDay "
              "linkToEventPopup",
              flag()},
             {"value img displayGroup ribbonText", text()},
             {"quantityPerUser count", whole(0, 1000)},
             {"exactBadgeLevel minBadgeLevel", whole(0, 100)},
             {"startDate endDate", date()},
             {"prereq", name("Store")},
         }},
        {"StoreEvent",
         {
             {"name", text().needed()},
             {"type character_display", text()},
             {"card", name("Spell")},
             {"starts ends", date().needed()},
             {"character_scale", real(0.1, 10)},
         }},
        {"Ranks",
         {
             {"name", whole(1, 100).needed()},
             {"points_required", whole(0, MANY)},
             {"can_lose_points allow_share", flag()},
             {"badge_level", whole(1, 4).needed()},
             {"reward", rewards()},  // for whoever reaches the rank for the first time
             {"season", rewards()},  // for the best rank of a season, when it ends
         }},
        {"TournamentMode",
         {
             {"name", text().needed()},
             {"deckType factionsMode", text()},
             {"gameMode", name("GameMode")},
             {"cpPrice bpPrice", whole(0, MANY)},
             {"elimination", whole(0, 100)},
             {"noFreeEntry", flag()},
         }},
        // A run ends with the wins of its mode's last row.
        {"TournamentPrize",
         {
             {"name", text().needed()},
             {"mode", name("TournamentMode").needed()},
             {"wins", whole(0, 100).needed()},
             {"reward", rewards()},
         }},
        {"TournamentEvent",
         {
             {"name", text().needed()},
             {"starts ends", date().needed()},
             {"tournamentMode", name("TournamentMode").needed()},
             {"gamesNeededForReward", whole(1, 1000).needed()},
             {"castleReward", name("CustomCastle")},
             {"cardReward", name("Spell")},
             {"packReward", name("Pack")},
         }},
        {"Localization",
         {
             {"key text", text().needed()},
             {"locale", text()},
         }},
    });
    return TABLES;
}

const std::vector<Meaning>& effectKinds() {
    static const std::vector<Meaning> KINDS = {
        {"aoe aoeHeal armor armorV2 armor_multi attack attack_count backlash block "
         "card_limit_ damage damageTakenMagic damageTakenPhysical deflect dot drawCard "
         "enemySpellCost explosive_flat extraCombo fear_immune first_strike flying focusCost "
         "forbidPrevTargets freezeDamageBonus goldOnHitEnemy haste healMulti healthRegen "
         "horizontalMove immunity increase_heal knockback knockback_immune last_strike max_health "
         "movement movement_count noAttackBuff noAttackCastle noUnfreeze no_retaliate "
         "obstacle_sickness pierce rainbow_shield rally rampage randomSpells range reduceGold "
         "reduce_healing resist resist_multi resolve retaliateBonus speed_limit spellDamage "
         "spellDamageCardsOnly spellImmune spirit_link stealth2 summon_sick_attack teleportUnits "
         "thunder trapCost unitCost unitCost| unitPrice upkeep whirlwind",
         real(-9999, 9999)},
        {"aura_enemy aura_everything aura_friendly", name("Effect")},
        {"awaken awaken_proc beforeHit castAtEnemyTurnBegin castAtTurnBegin "
         "castAtTurnBeginAfterDecrement castBeforeDeath castOnAnyUnitDamaged castOnDeath "
         "castOnEnemySummon castOnExpire castOnFriendlySummon castOnKill castOnNotKill "
         "castOnSpellCard castOnTrapActivated castOnTrapPlayed castSpellOnAttacker "
         "castSpellOnDamaged castSpellOnDraw castSpellOnSelfAfterAttack combo greed onHit "
         "onHitBase onHitEnemy onHitOnTarget onHitUnit onHitUnitOnTarget onMovement replaceDraw "
         "siege trapOnCastleAttacked trapOnSpellCastOnUnit trapOnUnitAttacked "
         "trapOnUnitDestroyed trapOnUnitPlayed victory_rush",
         name("Spell")},
        {"execute returnToHandMod", text()},
    };
    return KINDS;
}

const std::vector<Meaning>& pieceSpecials() {
    static const std::vector<Meaning> SPECIALS = {
        {"permaBuff preHealBuff healingBuff", name("Effect")},
        {"castAtTurnBegin castAtEnemyTurnBegin castAtTurnBeginAfterDecrement castOnAwaken "
         "obstacleEffect",
         name("Spell")},
        {"unitCost enemyUnitCost yourSpellCost enemySpellCost", whole(-20, 20)},
    };
    return SPECIALS;
}

const std::vector<HandlerForm>& spellHandlers() {
    static const std::vector<HandlerForm> HANDLERS = {
        {"ConstructSpell", "none obstacle", name("Building").needed()},
        {"DamageSpell", "none physical_damage true_damage",
         amount("lethal __health_damage __health_damage_full attack_damage")},
        {"DiscardSpell", "none enemy", text()},
        {"DrawCardSpell", "none enemy", amount()},
        {"DrawCardSpell", "specialCards perTreasure", name("CardGroup").needed()},
        {"EffectSpell", "none", name("Effect").needed()},
        {"EffectSpell", "to_max_health to_attack per_enemy_aura", amount()},
        {"EffectSpell", "set_attack_to_health __flip_attack_health __double_attack", text()},
        {"FearSpell", "none", text()},
        {"HealSpell", "none", amount("full")},
        {"KnockbackSpell", "none forward up down circle", amount()},
        {"MindControlSpell", "none switch permanent", text()},
        {"ModifySpell", "none", words("replacementTech").needed()},
        {"RemoveEffectSpell", "none", name("Effect")},
        {"ReplaceCardSpell", "none onKill limit,", name("Spell").needed()},
        {"ReplaceCardSpell", "rebound", text()},
        {"ResourceSpell", "none gold_on_turn below_max_level treasure", amount()},
        {"ReturnToHandSpell", "none", text()},
        {"SummonSpell", "none auto_summon obstacle effect,", name("Unit").needed()},
        {"SummonSpell", "__random auto_summon_random", name("CardGroup").needed()},
        {"TransformSpell", "none", name("Unit").needed()},
        {"TransformSpell", "specialCards", name("CardGroup").needed()},
        {"TriggerSpell", "none",
         words("awaken initiative monster_played other_last_will").needed()},
    };
    return HANDLERS;
}

}  // namespace pack
