#include <fmt/format.h>

#include <set>

#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

/// Each figure is made for both sides, in the paint of that side.
constexpr struct {
    const char* name;
    const char* colour;
} SIDES[] = {{"blue", "lapis"}, {"red", "vermilion"}};

// What the game plays; a rig may hold further clips for rows to choose from.
const std::set<std::string> CLIPS = {"idle", "walk", "attack", "heal", "hit", "death"};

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
            if (name == "name" || name == "rig") continue;
            if (!values_.count(name)) rows.fail(row, "this rig knows no \"" + name + '"');
            values_[name] = attribute.value();
        }
        for (const auto child : root_.children()) fill(child);
        for (const auto bone : root_.children("Bone")) dress(bone);
        chooseClips();
        root_.append_attribute("default") = "idle";
    }

    pugi::xml_node skeleton() const { return root_; }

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
        if (picture != "none" && !picture.empty()) return addPicture(picture);
        bone.remove_attribute("picture");
        if (bone.child("Bone")) return;
        absent_.insert(bone.attribute("name").value());
        bone.parent().remove_child(bone);
    }

    void addPicture(const std::string& name) {
        if (!drawn_.insert(name).second) return;
        auto picture = root_.append_child("Picture");
        picture.append_attribute("name") = name.c_str();
        picture.append_attribute("drawing") = "part";
        picture.append_attribute("colour") = colour_.c_str();
    }

    void chooseClips() {
        const std::string attack = values_.count("strike") ? values_["strike"] : "attack";
        for (auto clip = root_.child("Clip"); clip;) {
            const auto next = clip.next_sibling("Clip");
            const std::string name = clip.attribute("name").value();
            if (name == attack && name != "attack") {
                auto copy = root_.insert_copy_after(clip, clip);
                copy.attribute("name") = "attack";
                forgetAbsent(copy);
            }
            if (!CLIPS.count(name) || (name == "attack" && name != attack))
                root_.remove_child(clip);
            else
                forgetAbsent(clip);
            clip = next;
        }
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

}  // namespace

void planFigures(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    for (const fs::path& file : filesIn(sources / "skeletons/figures", ".xml")) {
        plan.attempt([&] {
            const XmlSource rows(file);
            for (const auto row : rows.root("Figures").children("Figure")) {
                const std::string name = rows.text(row, "name");
                const fs::path rig = sources / "skeletons/rigs" / (rows.text(row, "rig") + ".xml");
                for (const auto& side : SIDES) {
                    plan.attempt([&] {
                        const XmlSource source(rig);
                        const Dresser dresser(source, rows, row, side.colour);
                        planSkeleton(name + '-' + side.name, source, dresser.skeleton(), drawings,
                                     plan);
                    });
                }
            }
        });
    }
}

}  // namespace pack
