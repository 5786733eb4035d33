#pragma once

#include "base/Listed.h"
#include "rules/state/content/CMSBasedModel.h"

namespace quill {

namespace MetaGameConfigEvent {
inline constexpr Event<> UPDATE{"metaGameConfigUpdate"};
}

/// The limits of the game around the matches, from the newest row seen, for all content versions.
class MetaGameConfig : public BusListener, public Listed<MetaGameConfig> {
public:
    void postConstruct();

    std::int32_t time = 0;
    std::int32_t individualSpellLimit = 0;
    std::int32_t cardSellStackThreshold = 0;
    std::int32_t deckSizeMinimum = 40;
    std::int32_t sealedDeckMinSize = 0;
    std::int32_t sealedPriceCP = 0;
    std::int32_t draftMaxWinsPossible = 0;
    std::int32_t maxDeckSlots = 0;
    std::int32_t cardChangeBonusDays = 0;
    std::int32_t loadingScreenTipCount = 0;
    std::string startScreen;  // the name of a picture

private:
    void onVersionLoaded(const CMSVersion& loaded);

    Inject<CMSModel> cms_;
    std::int32_t appliedTime_ = 0;
};
BOOST_DESCRIBE_STRUCT(MetaGameConfig, (),
                      (time, individualSpellLimit, cardSellStackThreshold, deckSizeMinimum,
                       sealedDeckMinSize, sealedPriceCP, draftMaxWinsPossible, maxDeckSlots,
                       cardChangeBonusDays, loadingScreenTipCount, startScreen))

}  // namespace quill
