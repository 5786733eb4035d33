#include "core/assets/LocalXMLDataLoader.h"

#include "core/game/cards/CardImageLocationRepository.h"
#include "core/game/gameplay/combat/assets/ProjectileMetadataRepository.h"
#include "core/game/gameplay/effects/assets/EffectIconRepository.h"
#include "core/game/gameplay/effects/assets/EffectSpriteRepository.h"
#include "core/game/gameplay/map/assets/MapSpritesRepository.h"
#include "core/game/gameplay/map_objects/assets/ObjectAnimationRepository.h"
#include "core/game/gameplay/map_objects/assets/ObjectPositioningRepository.h"
#include "core/game/gameplay/map_objects/assets/ObjectSoundRepository.h"
#include "core/game/gameplay/map_objects/assets/ObjectSpriteRepository.h"
#include "core/game/gameplay/spells/assets/AnimationRepository.h"
#include "core/game/gameplay/spells/assets/SpellSpriteRepository.h"
#include "core/game/scenario/ScenarioRepository.h"
#include "framework/assets/AssetFiles.h"
#include "framework/debug/Debug.h"
#include "framework/injector/Injector.h"
#include "framework/localization/LanguageRepository.h"
#include "platform/data/Xml.h"
#include "platform/files/Files.h"

namespace client {

INJECTABLE(LocalXMLDataLoader)

namespace {

struct Table {
    const char* name;
    void (*load)(Injector&, const platform::XmlElement&);
};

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
};

}  // namespace

void LocalXMLDataLoader::load() {
    for (const Table& table : TABLES) {
        const auto file = packaged_->files.read(std::string("tables/") + table.name + ".xml");
        const auto root = file ? platform::parseXml(*file) : file.error();
        if (root) {
            table.load(*injector_, *root);
        } else {
            // The packing tool lets no such table through; without one the game still runs.
            debug_->Log(std::string("table ") + table.name + ": " + root.error().text);
        }
    }
}

}  // namespace client
