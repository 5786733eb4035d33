/*
 * Reads the packaged XML tables one after another and gives each root element to the repository
 * that answers from it. The TABLES array ties a file's name to a function that finds the
 * repository through the injector and calls its loading method. A table that can't be read or
 * parsed is logged and passed over, and the next one follows. Code that asks these repositories
 * for rows needs load() to have run before.
 */
#include "client/core/loading/LocalXMLDataLoader.h"

#include "base/Debug.h"
#include "base/Injector.h"
#include "client/core/looks/LookTables.h"
#include "client/core/looks/ObjectAnimationRepository.h"
#include "client/core/looks/ObjectPositioningRepository.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "client/core/looks/SpellSpriteRepository.h"
#include "client/core/looks/UIMap.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/localization/LanguageRepository.h"
#include "platform/data/Xml.h"
#include "platform/files/Files.h"
#include "rules/state/cards/CardImageLocationRepository.h"

namespace quill {

INJECTABLE(LocalXMLDataLoader)

// Tables that are nothing but their rows.
INJECTABLE(AnimationRepository)
INJECTABLE(EffectIconRepository)
INJECTABLE(EffectSpriteRepository)
INJECTABLE(MapSpritesRepository)
INJECTABLE(ProjectileMetadataRepository)
INJECTABLE(UIMap)

namespace {

// A plain function pointer suffices because the injector is passed in at the call; that lets the
// whole array be constexpr.
struct Table {
    const char* name;
    void (*load)(Injector&, const platform::XmlElement&);
};

// Fits repositories whose method is called load and takes the root element. Another signature
// needs its own function, like the one below.
template <class Repository>
void load(Injector& injector, const platform::XmlElement& table) {
    injector.get<Repository>().load(table);
}

void loadCardImages(Injector& injector, const platform::XmlElement& table) {
    injector.get<CardImageLocationRepository>().loadXml(table);
}

constexpr Table TABLES[] = {
    {"cardImages", loadCardImages},
    {"animations", load<AnimationRepository>},
    {"languages", load<LanguageRepository>},
    {"scenarios", load<ScenarioRepository>},
    {"mapSprites", load<MapSpritesRepository>},
    {"effectSprites", load<EffectSpriteRepository>},
    {"effectIcons", load<EffectIconRepository>},
    {"spellAnimations", load<SpellSpriteRepository>},
    {"objectSprites", load<ObjectSpriteRepository>},
    {"objectAnimation", load<ObjectAnimationRepository>},
    {"objectSounds", load<ObjectSoundRepository>},
    {"projectileAnimation", load<ProjectileMetadataRepository>},
    {"objectPositioning", load<ObjectPositioningRepository>},
    {"pictures", load<UIMap>},
};

}  // namespace

void LocalXMLDataLoader::load() {
    for (const Table& table : TABLES) {
        // The name is also the file's: "animations" is read from tables/animations.xml.
        const auto file = packaged_->files.read(std::string("tables/") + table.name + ".xml");
        // A failed read takes the place of the parser's result, so both kinds of failure reach the
        // one log line below with their own text.
        const auto root = file ? platform::parseXml(*file) : file.error();
        if (root) {
            table.load(*injector_, *root);
        } else {
            // The packing tool lets no such table through; without one the game still runs.
            debug_->Log(std::string("table ") + table.name + ": " + root.error().text);
        }
    }
}

}  // namespace quill
