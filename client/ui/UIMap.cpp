#include "client/ui/UIMap.h"

#include "base/ClassInfo.h"
#include "base/Split.h"

namespace quill {

INJECTABLE(UIMap)

namespace {

/// Pictures of one sheet and scale: "key:asset", or just the key where the asset is "qm_" + key.
struct Row {
    const char* sheet;
    double scaleX;
    double scaleY;
    const char* pictures;
};

constexpr Row ROWS[] = {
    {"ui-everywhere", 0.807, 0.807,
     "cardPointIconPopup:qm_cp_icon basicBox questPackLarge:pack_icon questLogPackIcon:pack_icon "
     "nux-arrow:qm_tutorial_arrow nux-frame:qm_tutorial_popup_character cards_moveIcon "
     "cards_rangeIcon invitePopupButton sendMessageButton "
     "messagesDivider backButton legacyDeckIcon collectionDivider mulliganReplace mulliganKeep "
     "questBuyButtonIcon castle_card:castle_card cardBack_blue:qm_card_back_blue "
     "cardBack_red:qm_card_back_red cp_card confirmWindowCancel confirmWindowConfirm "
     "startButtonCircleOrange startSignFriends startGreenNotification newGameFriendAvailable_live "
     "newGameFriendBusy_live newGameGeneralButtonOff_live draftBPIcon:qm_hc_icon_full "
     "draftCPIcon:qm_cp_icon shardIcon "
     "shardIconPopup:qm_shardIcon craftShinyButton miniCard_neutral miniCard_neutral_quant2 "
     "miniCard_neutral_quant3 miniCard_foil_quant2 miniCard_foil_quant3 "
     "card_pirates:qm_card_front_pirates card_crusaders:qm_card_front_crusaders "
     "card_neutral:qm_card_front_neutral card_ninjas:qm_card_front_ninjas "
     "card_vikings:qm_card_front_vikings card_warlocks:qm_card_front_warlocks "
     "card_druids:qm_card_druid card_pirates_shiny:qm_card_front_pirates "
     "card_crusaders_shiny:qm_card_front_crusaders card_neutral_shiny:qm_card_front_neutral "
     "card_ninjas_shiny:qm_card_front_ninjas card_vikings_shiny:qm_card_front_vikings "
     "card_warlocks_shiny:qm_card_front_warlocks card_druids_shiny:qm_card_druid "
     "card_frame_foil card_edge miniCard_foil deckEditorDeckBar friendDeleteButton "
     "friendManagerTextBox "
     "inviteFriendsButton dailyDealButton purse confirmWindowSkip"},
    {"ui-everywhere", 0.77, 0.77,
     "cardSet_margins_common:qm_card_set_icon_core_common "
     "cardSet_margins_rare:qm_card_set_icon_core_rare "
     "cardSet_margins_fabled:qm_card_set_icon_core_fabled "
     "cardSet_margins_legendary:qm_card_set_icon_core_legendary "
     "cardSet_enchanted_grove_common:qm_card_set_icon_teg_common "
     "cardSet_enchanted_grove_rare:qm_card_set_icon_teg_rare "
     "cardSet_enchanted_grove_fabled:qm_card_set_icon_teg_epic "
     "cardSet_enchanted_grove_legendary:qm_card_set_icon_teg_legendary "
     "cardSet_tournament_common:qm_card_set_icon_toc_common "
     "cardSet_tournament_rare:qm_card_set_icon_toc_rare "
     "cardSet_tournament_fabled:qm_card_set_icon_toc_fabled "
     "cardSet_tournament_legendary:qm_card_set_icon_toc_legendary "
     "cardSet_alpha_common:qm_card_set_icon_core_common "
     "cardSet_alpha_rare:qm_card_set_icon_core_rare "
     "cardSet_alpha_fabled:qm_card_set_icon_core_fabled "
     "cardSet_alpha_legendary:qm_card_set_icon_core_legendary "
     "cardSet_warlock_academy_common:qm_card_set_icon_warlock_academy_common "
     "cardSet_warlock_academy_rare:qm_card_set_icon_warlock_academy_rare "
     "cardSet_warlock_academy_fabled:qm_card_set_icon_warlock_academy_fabled "
     "cardSet_warlock_academy_legendary:qm_card_set_icon_warlock_academy_legendary "
     "cardSet_age_of_dragons_common:qm_card_set_icon_aod_common "
     "cardSet_age_of_dragons_rare:qm_card_set_icon_aod_rare "
     "cardSet_age_of_dragons_fabled:qm_card_set_icon_aod_epic "
     "cardSet_age_of_dragons_legendary:qm_card_set_icon_aod_legendary "
     "cardSet_monster_island_common:qm_card_set_icon_mi_common "
     "cardSet_monster_island_rare:qm_card_set_icon_mi_rare "
     "cardSet_monster_island_fabled:qm_card_set_icon_mi_fabled "
     "cardSet_monster_island_legendary:qm_card_set_icon_mi_legendary "
     "cardSet_taw_common:qm_card_set_icon_taw_common "
     "cardSet_taw_rare:qm_card_set_icon_taw_rare "
     "cardSet_taw_fabled:qm_card_set_icon_taw_fabled "
     "cardSet_taw_legendary:qm_card_set_icon_taw_legendary "
     "cardSet_legacy_common:qm_card_set_icon_legacy_common "
     "cardSet_legacy_rare:qm_card_set_icon_legacy_rare "
     "cardSet_legacy_fabled:qm_card_set_icon_legacy_fabled "
     "cardSet_legacy_legendary:qm_card_set_icon_legacy_legendary "
     "cardSet_standard_common:qm_card_set_icon_core_common "
     "cardSet_standard_rare:qm_card_set_icon_core_rare "
     "cardSet_standard_fabled:qm_card_set_icon_core_fabled "
     "cardSet_standard_legendary:qm_card_set_icon_core_legendary "
     "cardSet_badge_common:qm_card_badge_common cardSet_badge_rare:qm_card_badge_rare "
     "cardSet_badge_fabled:qm_card_badge_fabled "
     "cardSet_badge_legendary:qm_card_badge_legendary "
     "cardSet_badge_tournament:qm_card_badge_special"},
    {"ui-everywhere", 1, 1,
     "loading_banner:loading_banner rankBadgeSmall1:qm_game_rank_bronze_hud "
     "rankBadgeSmall2:qm_game_rank_silver_hud rankBadgeSmall3:qm_game_rank_gold_hud "
     "rankBadgeSmall4:qm_game_rank_diamond_hud questUpdateFlag foilLayer newFlag "
     "inGameAttackIcon"},
    {"ui-everywhere", 0.4, 0.4,
     "bpIconHCWindow:qm_hc_icon_full pcScrollArrow_small_left:qm_list_arrow_left "
     "pcScrollArrow_small_right:qm_list_arrow_right pcScrollArrow_small_up:qm_list_arrow_up "
     "pcScrollArrow_small_down:qm_list_arrow_down"},
    {"ui-everywhere", 0.72, 0.72, "cards_attackIcon cards_staffIcon cards_bowIcon cards_hpIcon"},
    {"ui-everywhere", 0.6, 0.6,
     "pcScrollArrow_left:qm_list_arrow_left pcScrollArrow_right:qm_list_arrow_right "
     "pcScrollArrow_up:qm_list_arrow_up pcScrollArrow_down:qm_list_arrow_down"},
    {"ui-everywhere", 0.7, 0.7,
     "rewardedVideoCancel rewardedVideoConfirm cpIconPackLocked:qm_cp_icon"},
    {"ui-everywhere", 0.3, 0.3,
     "deckPurchaseSilverIcon:qm_hc_icon_full deckPurchaseCPIcon:qm_cp_icon"},
    {"ui-everywhere", 0.7, 0.6, "storeQuantFlag"},
    {"ui-everywhere", 0.14, 0.14, "storeQuantityCPIcon:qm_cp_icon"},
    {"ui-everywhere", 0.62, 0.62, "starRankDispay"},
    {"ui-everywhere", 0.475, 0.475, "cardPointIconLarge:qm_cp_icon"},
    {"ui-everywhere", 0.38, 0.38, "silverIconPackLocked:qm_hc_icon_full"},
    {"ui-everywhere", 0.69, 0.69, "bpIconStore:qm_hc_icon_full"},
    {"ui-everywhere", 0.25, 0.25, "bpIconStoreTile:qm_hc_icon_full"},
    {"ui-everywhere", 0.42, 0.42, "campaignPaymentBP:qm_hc_icon_full"},
    {"ui-everywhere", 0.8, 0.63, "questBuyButton"},
    {"ui-everywhere", 0.64, 0.64, "startNotification"},
    {"ui-everywhere", 0.65, 0.65, "cpExchangeButtonBP"},
    {"ui-collection", 0.807, 0.807,
     "collectionBackButton newDeckCancel collectionFilterOn collectionFilterOff "
     "setFilterOn_core:qm_filter_button_set_core_01 "
     "setFilterOff_core:qm_filter_button_set_core_02 "
     "setFilterOn_toc:qm_filter_button_set_toc_01 setFilterOff_toc:qm_filter_button_set_toc_02 "
     "setFilterOn_warlock_academy:qm_filter_button_set_wa_01 "
     "setFilterOff_warlock_academy:qm_filter_button_set_wa_02 "
     "setFilterOn_age_of_dragons:qm_filter_button_set_aod_01 "
     "setFilterOff_age_of_dragons:qm_filter_button_set_aod_02 "
     "setFilterOn_monster_island:qm_filter_button_set_mi_01 "
     "setFilterOff_monster_island:qm_filter_button_set_mi_02 "
     "setFilterOn_taw:qm_filter_button_set_taw_01 setFilterOff_taw:qm_filter_button_set_taw_02 "
     "setFilterOn_legacy:qm_filter_button_set_legacy_01 "
     "setFilterOff_legacy:qm_filter_button_set_legacy_02 "
     "setFilterOn___special:qm_filter_button_special_01 "
     "setFilterOff___special:qm_filter_button_special_02 "
     "setFilterOn_standard:qm_filter_button_set_core_01 "
     "setFilterOff_standard:qm_filter_button_set_core_02 "
     "factionFilterOn_crusaders:qm_filter_button_crusaders_01 "
     "factionFilterOff_crusaders:qm_filter_button_crusaders_02 "
     "factionFilterOn_neutral:qm_filter_button_neutral_01 "
     "factionFilterOff_neutral:qm_filter_button_neutral_02 "
     "factionFilterOn_ninjas:qm_filter_button_ninjas_01 "
     "factionFilterOff_ninjas:qm_filter_button_ninjas_02 "
     "factionFilterOn_pirates:qm_filter_button_pirates_01 "
     "factionFilterOff_pirates:qm_filter_button_pirates_02 "
     "factionFilterOn_vikings:qm_filter_button_vikings_01 "
     "factionFilterOff_vikings:qm_filter_button_vikings_02 "
     "factionFilterOn_warlocks:qm_filter_button_warlocks_01 "
     "factionFilterOff_warlocks:qm_filter_button_warlocks_02 "
     "factionFilterOn_druids:qm_filter_button_druids_01 "
     "factionFilterOff_druids:qm_filter_button_druids_02 newDeckButton "
     "deckFactionFilterOn_crusaders:qm_filter_button_crusaders_01 "
     "deckFactionFilterOff_crusaders:qm_filter_button_crusaders_02 "
     "deckFactionFilterOn_neutral:qm_filter_button_neutral_01 "
     "deckFactionFilterOff_neutral:qm_filter_button_neutral_02 "
     "deckFactionFilterOn_ninjas:qm_filter_button_ninjas_01 "
     "deckFactionFilterOff_ninjas:qm_filter_button_ninjas_02 "
     "deckFactionFilterOn_pirates:qm_filter_button_pirates_01 "
     "deckFactionFilterOff_pirates:qm_filter_button_pirates_02 "
     "deckFactionFilterOn_vikings:qm_filter_button_vikings_01 "
     "deckFactionFilterOff_vikings:qm_filter_button_vikings_02 "
     "deckFactionFilterOn_warlocks:qm_filter_button_warlocks_01 "
     "deckFactionFilterOff_warlocks:qm_filter_button_warlocks_02 "
     "deckFactionFilterOn_druids:qm_filter_button_druids_01 "
     "deckFactionFilterOff_druids:qm_filter_button_druids_02 disenchantButton_cp "
     "craftButton_cp craftButton disenchantButton confirmCraftButton confirmDisenchantButton "
     "cancelCraftDialog newCastleBg collectionCostPopup collectionCostFilterOn "
     "collectionCostFilterOff collectionFoilOn collectionFoilOff "
     "miniTile_crusaders:qm_faction_tiles_mini_crusaders "
     "miniTile_pirates:qm_faction_tiles_mini_pirates "
     "miniTile_vikings:qm_faction_tiles_mini_vikings "
     "miniTile_warlocks:qm_faction_tiles_mini_warlocks "
     "miniTile_ninjas:qm_faction_tiles_mini_ninjas "
     "miniTile_druids:qm_faction_tiles_mini_druids deckEditorBackButton deckEditorTitleBox "
     "deckEditorFilterOn deckEditorFilterOff newDeckContinue newDeckLegacy collectionLabel "
     "collectionLaurel collectionLens"},
    {"ui-collection", 0.7, 0.7, "newDeckButton_small deckCloseButton craftingButton"},
    {"ui-collection", 0.6, 0.6, "cleanupButtonNew deckDeleteButton"},
    {"ui-collection", 0.5, 0.5, "autoBuildButton"},
    {"ui-hud", 0.807, 0.807,
     "goldIconBuilding:gold-coin-small mulliganContinueButton "
     "hudTimerRight:qm_hud_notification_right_turn_red "
     "hudTimerLeft:qm_hud_notification_left_turn_blue "
     "hudTimerRight_flipped:qm_hud_notification_right_turn_blue "
     "hudTimerLeft_flipped:qm_hud_notification_left_turn_red hudMenuButton "
     "hudTopBanner:qm_hud_header_a hudTopBanner_flipped:qm_hud_header_b "
     "hudHalfCard:qm_hud_half_card "
     "hudTinyCardBlue:qm_hud_minicard_blue hudTinyCardRed:qm_hud_minicard_red hudOptionsBg "
     "hudOptionsSurrender hudOptionsOptions hudSurrenderConfirm hudSurrenderCancel "
     "hudFaction_crusaders:qm_game_hud_faction_crusader "
     "hudFaction_ninjas:qm_game_hud_faction_ninjas "
     "hudFaction_pirates:qm_game_hud_faction_pirates "
     "hudFaction_vikings:qm_game_hud_faction_vikings "
     "hudFaction_warlocks:qm_game_hud_faction_warlocks "
     "hudFaction_druids:qm_game_hud_faction_druids hudDeck_blue_left:qm_hud_deck_left_blue "
     "hudDeck_red_left:qm_hud_deck_left_red hudDeck_blue_right:qm_hud_deck_right_blue "
     "hudDeck_red_right:qm_hud_deck_right_red"},
    {"ui-hud", 1, 1,
     "hud-bottom-center dialogBox:qm_game_hud_chat_dialog_no_arrow dialogBoxArrow "
     "dialogBoxArrowLeft tooltip-background:qm_hud_tooltip"},
    {"ui-hud", 0.7, 0.7, "hudEndTurnButton emoteButton:qm_hud_confirmation_surrender_button_01"},
    {"ui-hud", 0.78, 0.78, "hudNextGameButton"},
    {"ui-hud", 0.75, 0.75, "hudTakeBackButton"},
    {"ui-rankedresults", 0.807, 0.807,
     "rankBadge1:qm_rank_badge_r1 rankBadge2:qm_rank_badge_r2 rankBadge3:qm_rank_badge_r3 "
     "rankBadge4:qm_rank_badge_r4 rankBadge5:qm_rank_badge_r5 rankBadge6:qm_rank_badge_r6 "
     "rankBadge7:qm_rank_badge_r7 rankBadge8:qm_rank_badge_r8 rankBadge9:qm_rank_badge_r9 "
     "rankBadge10:qm_rank_badge_r10 rankBadge11:qm_rank_badge_r11 "
     "rankBadge12:qm_rank_badge_r12 rankBadge13:qm_rank_badge_r13 "
     "rankBadge14:qm_rank_badge_r14 rankBadge15:qm_rank_badge_r15 "
     "rankBadge16:qm_rank_badge_r16 rankBadge17:qm_rank_badge_r17 "
     "rankBadge18:qm_rank_badge_r18 rankBadge19:qm_rank_badge_r19 "
     "rankBadge20:qm_rank_badge_r20 rankBadge21:qm_rank_badge_r21 "
     "rankBadge22:qm_rank_badge_r22 rankBadge23:qm_rank_badge_r23 "
     "rankBadge24:qm_rank_badge_r24 rankBadge25:qm_rank_badge_r25 "
     "rankBadge26:qm_rank_badge_r26 rankBadge27:qm_rank_badge_r27 "
     "rankBadge28:qm_rank_badge_r28 rankBadge29:qm_rank_badge_r29 "
     "rankBadge30:qm_rank_badge_r30"},
    {"ui-rankedresults", 1, 1,
     "rankedContinueButton rankedStarFilled rankedStarNew rankedStarEmpty"},
    {"ui-draft", 0.807, 0.807,
     "draftModeForfeit draftModeBack draftBlankGame draftFirstInProgress draftFirstWin "
     "draftFirstLoss draftInProgress draftWin draftLoss "
     "draftMiniTile_crusaders:qm_faction_tiles_mini_crusaders "
     "draftMiniTile_pirates:qm_faction_tiles_mini_pirates "
     "draftMiniTile_vikings:qm_faction_tiles_mini_vikings "
     "draftMiniTile_warlocks:qm_faction_tiles_mini_warlocks "
     "draftMiniTile_ninjas:qm_faction_tiles_mini_ninjas "
     "draftMiniTile_druids:qm_faction_tiles_mini_druids"},
    {"ui-draft", 0.45, 0.45,
     "replayMiniTile_crusaders:qm_faction_tiles_mini_crusaders "
     "replayMiniTile_pirates:qm_faction_tiles_mini_pirates "
     "replayMiniTile_vikings:qm_faction_tiles_mini_vikings "
     "replayMiniTile_warlocks:qm_faction_tiles_mini_warlocks "
     "replayMiniTile_ninjas:qm_faction_tiles_mini_ninjas "
     "replayMiniTile_druids:qm_faction_tiles_mini_druids"},
    {"ui-draft", 1, 1, "sealedPaymentCP"},
    {"ui-options", 0.807, 0.807,
     "chatBar loginTextEntry newsLinkButton loginButton questLogAchievementsButton "
     "optionsCredits optionsSlider optionsSlideThing optionsClose optionsButtonOn "
     "optionsButtonOff"},
    {"ui-options", 0.7, 0.7,
     "storeFilter_featured storeFilter storeFilter_featured_on storeFilter_on"},
    {"ui-options", 0.56, 0.56, "newPlayerButton existingPlayerButton"},
    {"ui-options", 0.25, 0.25, "facebookIcon:FB-f-Logo__blue_144"},
    {"ui-options", 0.57, 0.57, "googlePlayIcon:google_play_icon"},
    {"ui-options", 1, 1, "steamButton:sits_large_border"},
    {"ui-newgame-async", 0.807, 0.807,
     "newGameTabOn_async newGameTabOff_async newGameBattle_async newGameInviteFriends_async "
     "newGameDeckBgOff_async newGameDeckBgOn_async "
     "newGameDeckFaction_vikings_async:qm_async_multiplayer_deck_icon_vikings "
     "newGameDeckFaction_crusaders_async:qm_async_multiplayer_deck_icon_crusaders "
     "newGameDeckFaction_ninjas_async:qm_async_multiplayer_deck_icon_ninjas "
     "newGameDeckFaction_pirates_async:qm_async_multiplayer_deck_icon_pirates "
     "newGameDeckFaction_warlocks_async:qm_async_multiplayer_deck_icon_warloks "
     "newGameDeckFaction_druids_async:qm_matchselect_deck_icon_druids "
     "newGameGeneralButtonOff_async newGameGeneralButtonOn_async newGameFriendAvailable_async "
     "newGameFriendBusy_async newGameTextBg_async newGameLine_async newGameExit_async "
     "opponent_vikings opponent_crusaders opponent_pirates opponent_warlocks opponent_ninjas"},
    {"ui-newgame-live", 0.807, 0.807,
     "newGameTabOn_live newGameTabOff_live newGameBattle_live newGameInviteFriends_live "
     "newGameDeckBgOff_live newGameDeckBgOn_live "
     "newGameDeckFaction_vikings_live:qm_live_multiplayer_deck_icon_vikings "
     "newGameDeckFaction_crusaders_live:qm_live_multiplayer_deck_icon_crusaders "
     "newGameDeckFaction_ninjas_live:qm_live_multiplayer_deck_icon_ninjas "
     "newGameDeckFaction_pirates_live:qm_live_multiplayer_deck_icon_pirates "
     "newGameDeckFaction_warlocks_live:qm_live_multiplayer_deck_icon_warloks "
     "newGameDeckFaction_druids_live:qm_matchselect_deck_icon_druids "
     "newGameGeneralButtonOn_live newGameFriendsListBg_live newGameTextBg_live "
     "newGameLine_live newGameExit_live gameModeBg"},
    {"ui-factionTiles", 0.43, 0.43,
     "medFactionTile_crusaders:qm_collection_newdeck_tile_crusaders "
     "medFactionTile_vikings:qm_collection_newdeck_tile_vikings "
     "medFactionTile_warlocks:qm_collection_newdeck_tile_warlocks "
     "medFactionTile_pirates:qm_collection_newdeck_tile_pirates "
     "medFactionTile_ninjas:qm_collection_newdeck_tile_ninjas "
     "medFactionTile_druids:qm_collection_newdeck_tile_druids"},
    {"ui-factionTiles", 0.645, 0.645,
     "largeFactionTile_crusaders:qm_collection_newdeck_tile_crusaders "
     "largeFactionTile_vikings:qm_collection_newdeck_tile_vikings "
     "largeFactionTile_warlocks:qm_collection_newdeck_tile_warlocks "
     "largeFactionTile_pirates:qm_collection_newdeck_tile_pirates "
     "largeFactionTile_ninjas:qm_collection_newdeck_tile_ninjas "
     "largeFactionTile_druids:qm_collection_newdeck_tile_druids"},
    {"ui-01", 0.807, 0.807,
     "storeQuantityConfirm storeQuantityCancel storeQuantityReduce storeQuantityIncrease "
     "storeQuantitySilverIcon storeFlagTitle storeFlagTimer storeEventBanner"},
    {"ui-01", 0.6, 0.6, "buyBpButton blueBPPrice"},
    {"ui-01", 0.3, 0.3, "cpIconStoreTile"},
    {"ui-startScreen", 0.807, 0.807,
     "startButtonCenter startButtonCenterGold startButtonCenterGreen startButtonCircleGreen "
     "startButtonCircleBlueLarge startButtonCircleBlueSmall startButtonSmall startSignQuests "
     "startSignPractice startSignPacks startSignShop"},
    {"ui-draftLive", 0.807, 0.807,
     "draftConstructedDeckButton draftSetBg_live draftMainButton_live draftPayButtonBP_live "
     "draftPayButtonCP_live draftPayButtonFree_live"},
    {"ui-victoryPopup", 0.807, 0.807, "firework:fireworks victoryXPBg victoryXPFrame"},
    {"ui-victoryPopup", 0.5, 0.5, "hudCpBoostIcon"},
    {"ui-victoryPopup", 0.6, 0.6, "victoryXPBar"},
    {"ui-openPacksSplash", 0.807, 0.807,
     "newCardsBottomYellow newCardsPaintSplash newCardsCharacterLeft newCardsCharacterRight"},
    {"ui-ingame-packed", 1, 1,
     "shadow-mountain:shadow-mountain shadow-grasslands:shadow-grasslands "
     "shadow-frozen:shadow-frozen shadow-desert:shadow-desert"},
    {"ui-openPacksSplash", 1.614, 1.614, "newCardsInk:ink-leaps"},
    {"ui-openPacksSplash", 1, 1, "newCardsSun"},
    {"ui-openPacks2", 0.65, 0.65,
     "rewardedVideoButton:qmx_videoreward_button_watch "
     "rewardedVideoTimerBg:qmx_videoreward_timer_backing"},
    {"ui-openPacks2", 0.807, 0.807, "openPacksStoreButton"},
    {"ui-replays", 0.807, 0.807, "replayItemBg replayItemBlueBg replayItemRedBg"},
    {"ui-questLog", 1, 1, "questLogNewFlag"},
    {"ui-questLog", 0.807, 0.807, "questDeleteButton"},
    {"ui-hcBuy", 0.807, 0.807, "hcBuyButton"},
    {"ui-tutorial", 0.807, 0.807, "nux-strict nux-waiting nux-overjoyed nux-fierce nux-light"},
};

}  // namespace

void UIMap::postConstruct() {
    for (const Row& row : ROWS) {
        for (const std::string& picture : split(row.pictures, ' ')) {
            const auto colon = picture.find(':');
            const std::string key = picture.substr(0, colon);
            const std::string asset =
                colon == picture.npos ? "qm_" + key : picture.substr(colon + 1);
            addImage(key, {row.sheet, asset, row.scaleX, row.scaleY});
        }
    }
}

const ImageTemplate* UIMap::getImage(std::string_view key) const {
    const auto found = images_.find(std::string(key));
    return found == images_.end() ? nullptr : &found->second;
}

void UIMap::addImage(std::string_view key, ImageTemplate image) {
    images_.insert_or_assign(std::string(key), std::move(image));
}

}  // namespace quill
