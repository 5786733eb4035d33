#include <fmt/format.h>

#include <map>
#include <set>

#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

/// Each figure is made for both sides, in the paint of that side, unless its row names a colour.
constexpr struct {
    const char* name;
    const char* colour;
} SIDES[] = {{"blue", "lapis"}, {"red", "vermilion"}};

// What a row says about the figure itself; all else is for the rig.
const std::set<std::string> OWN = {"name", "rig", "bolt", "colour", "is"};

/// Makes a rig into the skeleton of one figure: what the figure's row says takes the place of what
/// the rig wears.
class Dresser {
public:
    Dresser(const XmlSource& rig, const XmlSource& rows, pugi::xml_node row, std::string colour)
        : rig_(rig), root_(rig.root("Rig")), colour_(std::move(colour)) {
        for (const auto attribute : root_.attributes())
            values_[attribute.name()] = attribute.value();
        for (const auto attribute : row.attributes()) {
            const std::string name = attribute.name();
            if (OWN.count(name)) continue;
            if (!values_.count(name)) rows.fail(row, "this rig knows no \"" + name + '"');
            values_[name] = attribute.value();
        }
        for (const auto child : root_.children()) fill(child);
        for (const auto bone : root_.children("Bone")) dress(bone);
        chooseClips();
        root_.append_attribute("default") = root_.child("Clip").attribute("name").value();
    }

    pugi::xml_node skeleton() const { return root_; }
    pugi::xml_node clip(const char* name) const {
        return root_.find_child_by_attribute("Clip", "name", name);
    }

private:
    void fill(pugi::xml_node node) {
        for (auto attribute : node.attributes()) {
            try {
                attribute = fillBraces(attribute.value(), values_).c_str();
            } catch (const std::runtime_error& fault) {
                rig_.fail(node, fault.what());
            }
        }
        for (const auto child : node.children()) fill(child);
    }

    /// Draws what a bone shows. A bone that shows nothing, nor any on it, isn't there at all.
    void dress(pugi::xml_node bone) {
        for (auto child = bone.child("Bone"); child;) {
            const auto next = child.next_sibling("Bone");
            dress(child);
            child = next;
        }
        const std::string picture = bone.attribute("picture").value();
        if (picture != "none" && !picture.empty()) return addPicture(bone, picture);
        bone.remove_attribute("picture");
        if (bone.child("Bone")) return;
        absent_.insert(bone.attribute("name").value());
        bone.parent().remove_child(bone);
    }

    void addPicture(pugi::xml_node bone, const std::string& name) {
        if (!drawn_.insert(name).second) return;
        auto picture = root_.append_child("Picture");
        picture.append_attribute("name") = name.c_str();
        picture.append_attribute("drawing") = bone.attribute("drawing").as_string("part");
        picture.append_attribute("colour") = colour_.c_str();
    }

    /// Keeps the clips that the game plays. A rig may know several ways to attack and to heal.
    void chooseClips() {
        const auto all = root_.children("Clip");
        const std::vector<pugi::xml_node> known(all.begin(), all.end());
        for (const char* name : {"idle", "walk", "attack", "heal", "hit", "death", "default"}) {
            const auto chosen = values_.find(name);
            const std::string source = chosen == values_.end() ? name : chosen->second;
            const auto clip = root_.find_child_by_attribute("Clip", "name", source.c_str());
            if (!clip && source != name && source != "none")
                rig_.fail(root_, "there is no clip \"" + source + '"');
            if (!clip) continue;
            auto copy = root_.append_copy(clip);
            copy.attribute("name") = name;
            forgetAbsent(copy);
        }
        for (const auto clip : known) root_.remove_child(clip);
    }

    void forgetAbsent(pugi::xml_node clip) {
        for (auto move = clip.child("Move"); move;) {
            const auto next = move.next_sibling("Move");
            if (absent_.count(move.attribute("bone").value())) clip.remove_child(move);
            move = next;
        }
    }

    const XmlSource& rig_;
    pugi::xml_node root_;
    std::string colour_;
    Values values_;
    std::set<std::string> absent_, drawn_;
};

/// What flies from figures that shoot, by name: the values of a row in projectileAnimation.
std::map<std::string, Values> readBolts(const fs::path& file) {
    std::map<std::string, Values> bolts;
    if (!fs::exists(file)) return bolts;
    const XmlSource source(file);
    for (const auto row : source.root("Bolts").children("Bolt"))
        for (const auto attribute : row.attributes())
            bolts[source.text(row, "name")][attribute.name()] = attribute.value();
    return bolts;
}

class FigurePlanner {
public:
    FigurePlanner(const fs::path& sources, const Drawings& drawings, Plan& plan)
        : rigs_(sources / "skeletons/rigs"), drawings_(drawings), plan_(plan) {
        plan.attempt([&] { bolts_ = readBolts(sources / "bolts.xml"); });
    }

    void add(const XmlSource& rows, pugi::xml_node row) {
        const std::string name = rows.text(row, "name");
        const fs::path rig = rigs_ / (rows.text(row, "rig") + ".xml");
        if (const auto colour = row.attribute("colour")) {
            const XmlSource source(rig);
            const Dresser thing(source, rows, row, colour.value());
            return planSkeleton(name, source, thing.skeleton(), drawings_, plan_);
        }
        for (const auto& side : SIDES) {
            const XmlSource source(rig);
            const Dresser figure(source, rows, row, side.colour);
            planSkeleton(name + '-' + side.name, source, figure.skeleton(), drawings_, plan_);
            if (&side == SIDES && name.starts_with("unit-"))
                addTimes(name.substr(5), rows, row, figure);
        }
    }

private:
    /// Tells the game when the blows of the figure land, and what flies from it.
    void addTimes(const std::string& name, const XmlSource& rows, pugi::xml_node row,
                  const Dresser& figure) {
        Values times{{"name", name}};
        const auto attack = figure.clip("attack"), heal = figure.clip("heal");
        const std::string bolt = row.attribute("bolt").value();
        // Whoever shoots hits when the bolt arrives, but not before the shooter stands again.
        if (attack)
            times[bolt.empty() ? "damageFlyupTime" : "attackImpactTime"] =
                milliseconds(attack, bolt.empty() ? "blow" : "settled");
        if (attack.attribute("shake")) times["impactShake"] = "1";
        if (heal) times["healImpactTime"] = milliseconds(heal, "blow");
        if (heal) times["healImpactAnimation"] = "heal-1x1";
        plan_.tableRows["objectAnimation"].push_back(times);
        if (bolt.empty()) return;
        if (!bolts_.count(bolt)) rows.fail(row, "there is no bolt \"" + bolt + '"');
        Values flight = bolts_[bolt];
        flight["name"] = name;
        flight["delay"] = attack ? milliseconds(attack, "blow") : "0";
        if (const auto from = attack.attribute("from")) flight["offset"] = from.value();
        plan_.tableRows["projectileAnimation"].push_back(flight);
    }

    static std::string milliseconds(pugi::xml_node clip, const char* moment) {
        return fmt::format("{:.0f}", clip.attribute(moment).as_double() * 1000);
    }

    const fs::path rigs_;
    const Drawings& drawings_;
    Plan& plan_;
    std::map<std::string, Values> bolts_;
};

}  // namespace

void planFigures(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    FigurePlanner planner(sources, drawings, plan);
    for (const fs::path& file : filesIn(sources / "skeletons/figures", ".xml")) {
        plan.attempt([&] {
            const XmlSource rows(file);
            for (const auto row : rows.root("Figures").children("Figure"))
                plan.attempt([&] { planner.add(rows, row); });
        });
    }
}

}  // namespace pack
