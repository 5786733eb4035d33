#include "content/pack/Figure.h"

#include <fmt/format.h>

#include <vector>

namespace pack {

namespace fs = std::filesystem;

namespace {

// What a row says about the figure itself; all else is for the rig.
const std::set<std::string> OWN = {"name", "rig",     "bolt",      "colour",
                                   "is",   "nobodys", "transform", "like"};

}  // namespace

Figure::Figure(const fs::path& rigs, const XmlSource& rows, pugi::xml_node row, std::string colour)
    : rig_(rigs / (rows.text(row, "rig") + ".xml")),
      root_(rig_.root("Rig")),
      colour_(std::move(colour)) {
    for (const auto attribute : root_.attributes()) values_[attribute.name()] = attribute.value();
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

pugi::xml_node Figure::clip(const char* name) const {
    return root_.find_child_by_attribute("Clip", "name", name);
}

double Figure::number(const std::string& name) const {
    const auto found = values_.find(name);
    return found == values_.end() ? 0 : toNumber(found->second).value_or(0);
}

void Figure::fill(pugi::xml_node node) {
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
void Figure::dress(pugi::xml_node bone) {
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

void Figure::addPicture(pugi::xml_node bone, const std::string& name) {
    if (!drawn_.insert(name).second) return;
    auto picture = root_.append_child("Picture");
    picture.append_attribute("name") = name.c_str();
    picture.append_attribute("drawing") = bone.attribute("drawing").as_string("part");
    picture.append_attribute("colour") = colour_.c_str();
}

/// Keeps the clips that the game plays. A rig may know several ways to attack and to heal.
void Figure::chooseClips() {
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

void Figure::forgetAbsent(pugi::xml_node clip) const {
    for (auto move = clip.child("Move"); move;) {
        const auto next = move.next_sibling("Move");
        if (absent_.count(move.attribute("bone").value())) clip.remove_child(move);
        move = next;
    }
}

}  // namespace pack
