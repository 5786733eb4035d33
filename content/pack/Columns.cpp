#include "content/pack/Columns.h"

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
    {"spell_display", name("Spell")},
    {"health", whole(1, 200).needed()},
    {"physical_damage", whole(0, 50)},
    {"magic_damage", whole(0, 50)},
    {"armorV2", whole(0, 50)},
    {"resist", whole(0, 50)},
    {"support_cast", flag()},
    {"max_range", whole(1, 12).needed()},
    {"min_range", whole(0, 12)},
    {"first_strike", flag()},
    {"block", flag()},
    {"lifesteal", flag()},
    {"combo", name("Spell")},
    {"comboTarget", words("enemy")},
    {"victory_rush", name("Spell")},
    {"aura", name("Spell")},
    {"last_will_proc", name("Spell")},
    {"main_base", flag()},
    {"synergy_bonus", text()},  // a creature type and an effect, see checkPiece()
    {"graphicOverride", text()},
    {"graphic_shadow_x", whole(-200, 200)},
    {"spriteScale", real(0.1, 10)},
    {"spriteScaleOffset", real(-500, 500)},
    {"spriteScaleShadowOffset", real(-500, 500)},
    {"special", text().list()},
    {"special_value", text().list()},
    {"playerEffect", name("Effect").list()},
    {"bonus", name("Effect").list()},
    {"bonusCreatureType", text().list()},
    {"bonusCondition", text().list()},
    {"bonusExtend", words("own enemy onlyEnemy").list()},
    {"castOnSummon", name("Spell").list()},
    {"initiative", name("Spell").list()},
    {"last_will", name("Spell").list()},
};

std::vector<Column> pieceAnd(std::vector<Column> more) {
    more.insert(more.begin(), PIECE.begin(), PIECE.end());
    return more;
}

}  // namespace

const std::vector<TableForm>& contentTables() {
    static const std::vector<TableForm> TABLES = {
        {"Building", pieceAnd({{"isObstacle", flag()}})},
        {"Unit", pieceAnd({
                     {"armor", whole(0, 50)},
                     {"heal", whole(0, 50)},
                     {"action_count", whole(0, 5).needed()},
                     {"movement_count", whole(0, 5).needed()},
                     {"movement", whole(0, 7).needed()},
                     {"creatureType", text().joined()},
                     {"awaken", name("Spell")},
                     {"monster_played", name("Spell")},
                     {"charge", flag()},
                     {"drag", whole(0, 5000)},  // milliseconds
                     {"aura_graphic", text()},
                     {"graphic_attack_flyup", whole(0, 5000)},
                     {"graphic_foil", text()},
                     {"sound_override", text()},
                 })},
        {"Spell",
         {
             {"name", text().needed()},
             {"cost", whole(0, 20)},
             {"team", name("Team")},
             {"category", words("starter common rare fabled special tournament legendary")},
             {"spell_type", text()},
             {"unitOrBuildingDisplay", name("Unit Building")},
             {"target_type",
              words("unit friendlyUnit enemyUnit building friendlyBuilding enemyBuilding target "
                    "all friendlyTarget enemyTarget summoned friendlySummoned enemySummoned "
                    "friendlyCastle enemyCastle area random")},
             {"target_value", text()},  // see checkAim()
             {"target_size", words("1x3 3x3")},
             {"discard", whole(0, 1)},
             {"alt_art_source", name("Spell")},
             {"graphicOverride", text()},
             {"spell_animations", text()},
             {"rebound", flag()},
             {"heavy", flag()},
             {"trap", flag()},
             {"trapReveal", name("Spell")},
             {"mono_faction", flag()},
             {"smallArtOffsetX", whole(-500, 500)},
             {"greed", text()},
             {"monster_played", text()},
             {"restrictions", text()},
             {"component", name("SpellComponent").list()},
             {"textValue", text().list()},
             {"abilityText", text().list()},
             {"faction_component", text().list()},
             {"unitType_component", text().list()},
         }},
        {"SpellComponent",
         {
             {"name", text().needed()},
             {"handler", text().needed()},
             {"targets", text()},
             {"area", text()},
             {"command", text()},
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
             {"effect", text().list().needed()},
             {"value", text().list().needed()},
             {"duration", whole(1, 9999).list()},
             {"stack", whole(1, 9999).list()},
             {"charges", whole(0, 9999).list()},
         }},
        {"Map",
         {
             {"name", text().needed()},
             {"isV2", flag()},
             {"background_image", text()},
             {"side1_buildable", zone().needed()},
             {"side2_buildable", zone().needed()},
             {"side1_spawn", zones().needed()},
             {"side2_spawn", zones().needed()},
             {"side1_forbid_enemy", zone()},
             {"side2_forbid_enemy", zone()},
             {"mid_spawn", zone().needed()},
             {"teleport_spawn", zone().needed()},
         }},
        {"Card",
         {
             {"name", text().needed()},
             {"spell_name", name("Spell").needed()},
             {"set", text()},
             {"exclusive", flag()},
             {"foil_require_base_card", flag()},
             {"changedOn", date()},
             {"shard_sell_price", whole(0, MANY)},
             {"shard_buy_price", whole(0, MANY)},
             {"shard_sell_price_foil", whole(0, MANY)},
             {"shard_buy_price_foil", whole(0, MANY)},
             {"craftingReleaseDate", date()},
             {"releaseDate", date()},
             {"isHidden", flag()},
         }},
        // Of which chance picks one.
        {"CardGroup", {{"name", text().needed()}, {"cards", name("Spell").list().needed()}}},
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
             {"active", flag()},
             {"live", flag()},
             {"ordinal", whole(0, 100)},
             {"allowDefaultDecks", flag()},
             {"maxFactions", whole(1, 6).needed()},
             {"exclude_crusaders", name("Spell").joined()},
             {"exclude_pirates", name("Spell").joined()},
             {"exclude_vikings", name("Spell").joined()},
             {"exclude_warlocks", name("Spell").joined()},
             {"exclude_ninjas", name("Spell").joined()},
             {"exclude_druids", name("Spell").joined()},
             {"cornerSpawn", flag()},
             {"spawnModeOpposite", flag()},
             {"summonSick_move", flag()},
             {"summonSick_attack", flag()},
             {"halfAura", flag()},
             {"chargeIgnoreSummonSick", flag()},
         }},
        {"GameConfig",
         {
             {"abilityOnCounter", flag()},
             {"alwaysCombo", flag()},
             {"buildingsSpawnByUnits", flag()},
             {"explosiveAnim", flag()},
             {"feb2018fixes", flag()},
             {"fixHiddenIntent", flag()},
             {"fixMaxHP", flag()},
             {"greedNotScale", flag()},
             {"knockbackBuildings", flag()},
             {"knockbackFirstStrikeExclude", flag()},
             {"newSuddenDeath", flag()},
             {"noFocusFromStealth", flag()},
             {"noRampageOnCastle", flag()},
             {"restrictRally", flag()},
             {"revealRandomCards", flag()},
             {"sdTieGameEnabled", flag()},
             {"stealthHint", flag()},
             {"summoningSickness", flag()},
             {"totalMulligan", flag()},
             {"goldLimit", whole(0, 100)},
             {"goldUpgradeMax", whole(1, 100).needed()},
             {"maxMovement", whole(0, 7)},
             {"minMovement", whole(0, 7)},
             {"newSuddenDeath_bonusDraw", whole(0, 10)},
             {"newSuddenDeath_damage", whole(0, 100)},
             {"newSuddenDeath_turns", whole(0, 1000)},
             {"remainingTurnsDisplayTurns", whole(0, 1000)},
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
             {"cardSellStackThreshold", whole(0, 1000)},
             {"deckSizeMinimum", whole(1, 100)},
             {"sealedDeckMinSize", whole(1, 100)},
             {"sealedPriceCP", whole(0, MANY)},
             {"draftMaxWinsPossible", whole(1, 100)},
             {"maxDeckSlots", whole(1, 1000).needed()},
             {"cardChangeBonusDays", whole(0, 1000)},
             {"loadingScreenTipCount", whole(0, 1000)},
             {"startScreen", text()},
         }},
        {"DefaultDeck",
         {
             {"name", text().needed()},
             {"label", text()},
             {"ai", flag()},
             {"dev", flag()},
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
             {"side1_team", name("Team").list().needed()},
             {"side2_team", name("Team").list().needed()},
             {"side1_cards", text().list().needed()},  // "card,count", see "hand"
             {"side2_cards", text().list().needed()},
             // So many cards of the deck's top; the others keep their order, too. Without it the
             // deck is shuffled and the hand chosen.
             {"side1_hand", whole(0, 9)},
             {"side2_hand", whole(0, 9)},
             {"side1_gold", whole(0, 9)},  // what a turn brings besides the usual
             {"side2_gold", whole(0, 9)},
             {"side1_pieces",
              text().list()},  // "archer,14,12" or, with its health, "castle,20,12,9"
             {"side2_pieces", text().list()},
         }},
        {"DLC",
         {
             {"name", text().needed()},
             {"type", words("unit unitOnly castle spell set_icon start_screen pack popup")},
         }},
        {"CustomCastle", {{"name", text().needed()}, {"isPackReward", flag()}}},
        {"CardBundleItem",
         {
             {"name", text().needed()},
             {"bundle_name", text().needed()},
             {"item", name("Spell").needed()},
             {"quantity", whole(1, 100).needed()},
             {"notInDeck", flag()},
             {"deckOnly", flag()},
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
             {"legendary_per_card", real(0, 1).needed()},
             {"fabled_per_card", real(0, 1).needed()},
             {"rare_per_card", real(0, 1).needed()},
             {"shiny_common", real(0, 1).needed()},
             {"shiny_rare", real(0, 1).needed()},
             {"shiny_fabled", real(0, 1).needed()},
             {"shiny_legendary", real(0, 1).needed()},
             {"points_per_pack", real(0, 1)},
             {"points", whole(0, MANY)},
             {"castle_per_pack", real(0, 1)},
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
             {"victoryPoints", whole(0, MANY).needed()},
             {"tiePoints", whole(0, MANY).needed()},
             {"defeatPoints", whole(0, MANY).needed()},
             {"mostPointsADay", whole(0, MANY).needed()},
             {"victoryExperience", whole(0, MANY).needed()},
             {"tieExperience", whole(0, MANY).needed()},
             {"defeatExperience", whole(0, MANY).needed()},
             {"mostExperienceADay", whole(0, MANY).needed()},
             {"victoryStars", whole(0, MANY).needed()},
             {"defeatStars", whole(0, MANY).needed()},
             {"starsKept", real(0, 1)},  // when a season ends
             {"freePack", name("Pack").needed()},
             {"freePackHours", real(1, 1000).needed()},
             {"questPack", name("Pack").needed()},
             {"questHours", real(1, 1000).needed()},
             {"questsHeld", whole(1, 10).needed()},
             {"timedDealHours", real(1, 1000).needed()},
             {"timedDealPauseHours", real(0, 1000).needed()},
             {"cpSilverExchangeRate", real(0, 100)},
             {"newQuestSilverPrice", whole(0, MANY)},
             {"promptMyCardsLevel", whole(0, MANY)},
             {"tournamentModeLevel", whole(0, 1000)},
             {"rankingLevel", whole(0, 1000)},
             {"storeFilters", text().joined()},
         }},
        // What happens in a match, and how often, until it pays.
        {"Quest",
         {
             {"name", text().needed()},
             {"counter", words("match win play walk beat heal hit").needed()},
             {"quantity", whole(1, 10000).needed()},
             {"team", name("Team")},
             {"faction", name("Team")},
             {"creatureType", text()},
             {"card", words("unit building spell trap")},
             {"mode", words("ranked practice tournament")},
             {"cpReward", whole(0, MANY)},
             {"packReward", whole(0, 100)},
             {"ticketReward", whole(0, 100)},
             {"priority", whole(0, 100)},
             {"once", flag()},
             {"forbidReplace", flag()},
             {"isElite", flag()},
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
             {"type", text()},
             {"starts", date().needed()},
             {"ends", date().needed()},
             {"storeHeader", flag()},
             {"cardSet", text()},
             {"mascot", name("Unit")},
             {"popup", text()},
             {"testMode", flag()},
             {"mascotScale", real(0.1, 10)},
             {"craftMulti_common", real(0, 10)},
             {"craftMulti_rare", real(0, 10)},
             {"craftMulti_fabled", real(0, 10)},
             {"craftMulti_legendary", real(0, 10)},
             {"purchaseItem", name("Store")},
             {"cardQuantityDisplay", whole(0, 100)},
         }},
        {"Store",
         {
             {"name", text().needed()},
             {"ordinal", whole(0, 10000)},
             {"type", text().needed()},
             {"minVersion", whole(0, MANY)},
             {"maxVersion", whole(0, MANY)},
             {"filters", text().joined()},
             {"price", real(0, MANY)},
             {"hard_price", real(0, MANY)},
             {"visible", flag()},
             {"value", text()},
             {"img", text()},
             {"displayGroup", text()},
             {"ribbonText", text()},
             {"quantityPerUser", whole(0, 1000)},
             {"production", flag()},
             {"minPlayTimeHours", real(0, MANY)},
             {"count", whole(0, 1000)},
             {"allowQuantity", flag()},
             {"expireTime", whole(0, MANY)},
             {"exactBadgeLevel", whole(0, 100)},
             {"minBadgeLevel", whole(0, 100)},
             {"devOnly", flag()},
             {"isTimedDeal", flag()},
             {"showQuantityFlag", flag()},
             {"onePerDay", flag()},
             {"startDate", date()},
             {"endDate", date()},
             {"prereq", name("Store")},
             {"linkToEventPopup", flag()},
         }},
        {"StoreEvent",
         {
             {"name", text().needed()},
             {"type", text()},
             {"character_display", text()},
             {"card", name("Spell")},
             {"starts", date().needed()},
             {"ends", date().needed()},
             {"character_scale", real(0.1, 10)},
         }},
        {"Ranks",
         {
             {"name", whole(1, 100).needed()},
             {"points_required", whole(0, MANY)},
             {"can_lose_points", flag()},
             {"allow_share", flag()},
             {"badge_level", whole(1, 4).needed()},
             {"reward", rewards()},  // for whoever reaches the rank for the first time
             {"season", rewards()},  // for the best rank of a season, when it ends
         }},
        {"TournamentMode",
         {
             {"name", text().needed()},
             {"deckType", text()},
             {"gameMode", name("GameMode")},
             {"cpPrice", whole(0, MANY)},
             {"bpPrice", whole(0, MANY)},
             {"elimination", whole(0, 100)},
             {"factionsMode", text()},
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
             {"starts", date().needed()},
             {"ends", date().needed()},
             {"tournamentMode", name("TournamentMode").needed()},
             {"gamesNeededForReward", whole(1, 1000).needed()},
             {"castleReward", name("CustomCastle")},
             {"cardReward", name("Spell")},
             {"packReward", name("Pack")},
         }},
        {"Localization", {{"key", text().needed()}, {"locale", text()}, {"text", text().needed()}}},
    };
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
