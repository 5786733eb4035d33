/*
 * Works out which files each content entry needs and where they go. An entry's type selects rows
 * of a fixed table, and its name is filled into their two patterns. Sounds are the exception: they
 * are listed only for a unit that uses a file of its own. The result says nothing about which
 * files are already on the device; DLCManager checks that.
 */
#include "client/core/loading/DLC.h"

#include <fmt/format.h>

#include "rules/state/pieces/Unit.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(DLCModel)

namespace {

/// In both places {} stands for the entry's name.
constexpr struct {
    // One type may have several rows, and an entry takes them all. A "spell" called "frost" maps
    // "dlc/frost/frost.jpg" to "img/cards/frost.jpg". A type that matches no row yields no files.
    std::string_view type;
    const char* remote;
    const char* local;
} FILES[] = {
    {"unit", "dlc/{0}/{0}.jpg", "img/cards/{0}.jpg"},
    {"unit", "dlc/{0}/unit-{0}-blue.png", "unit-{0}-blue.png"},
    {"unit", "dlc/{0}/unit-{0}-red.png", "unit-{0}-red.png"},
    {"unit", "dlc/{0}/attack_{0}.mp3", "sound/attack_{0}.mp3"},
    {"unitOnly", "dlc/{0}/unit-{0}-blue.png", "unit-{0}-blue.png"},
    {"unitOnly", "dlc/{0}/unit-{0}-red.png", "unit-{0}-red.png"},
    {"unitOnly", "dlc/{0}/attack_{0}.mp3", "sound/attack_{0}.mp3"},
    {"castle", "dlc/{0}/castle-{0}-blue.png", "castle-{0}-blue.png"},
    {"castle", "dlc/{0}/castle-{0}-red.png", "castle-{0}-red.png"},
    {"spell", "dlc/{0}/{0}.jpg", "img/cards/{0}.jpg"},
    {"set_icon", "dlc/icons/{0}/{0}_common.png", "img/set_icons/{0}_common.png"},
    {"set_icon", "dlc/icons/{0}/{0}_rare.png", "img/set_icons/{0}_rare.png"},
    {"set_icon", "dlc/icons/{0}/{0}_fabled.png", "img/set_icons/{0}_fabled.png"},
    {"set_icon", "dlc/icons/{0}/{0}_legendary.png", "img/set_icons/{0}_legendary.png"},
    {"start_screen", "dlc/start_screens/{0}.jpg", "img/start_screens/{0}.jpg"},
    {"pack", "dlc/packs/{0}.png", "img/store/{0}.png"},
    {"popup", "dlc/popups/{0}.png", "img/popups/{0}.png"},
};

}  // namespace

std::vector<DLCMapping> DLCModel::getFiles(std::string_view version) {
    std::vector<DLCMapping> files;
    for (const auto& [name, entry] : table(version).index) {
        for (const auto& [type, remote, local] : FILES) {
            if (type != entry->type) continue;
            // The patterns are picked at run time, so fmt can't check them when compiling; a
            // malformed one would throw here.
            DLCMapping file{fmt::format(fmt::runtime(remote), name),
                            fmt::format(fmt::runtime(local), name)};
            // The unit is looked up only for sounds, as the first condition settles all other
            // files.
            if (!file.localLocation.ends_with(".mp3") || hasOwnSound(*entry, version))
                files.push_back(std::move(file));
        }
    }
    return files;
}

// False also for an entry without a unit in this version, so no sound is requested for it.
bool DLCModel::hasOwnSound(const DLC& entry, std::string_view version) {
    const Unit* const unit = units_->get(entry.name, version);
    return unit && unit->sound_override.empty();
}

}  // namespace quill
