#include <fmt/format.h>

#include <map>

#include "content/pack/ContentTables.h"
#include "content/pack/Figure.h"
#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

/// Each figure is made for both sides, in the paint of that side, unless its row names a colour.
/// Those that also stand about for nobody are made a third time.
constexpr struct {
    const char* name;
    const char* colour;
} SIDES[] = {{"blue", "lapis"}, {"red", "vermilion"}, {"npc", "stone"}};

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

/// How far the pieces of the game reach, by the name of their figure.
std::map<std::string, double> readRanges(const fs::path& game) {
    std::map<std::string, double> ranges;
    if (!fs::is_directory(game)) return ranges;
    const ContentTables tables = readContentTables(game);
    for (const char* table : {"Unit", "Building"}) {
        if (!tables.count(table)) continue;
        for (const ContentRow& row : tables.at(table)) {
            const std::string other = row.text("graphicOverride");
            const auto range = row.data.if_contains("max_range");
            ranges[other.empty() ? row.text("name") : other] =
                range && range->is_number() ? range->to_number<double>() : 1;
        }
    }
    return ranges;
}

class FigurePlanner {
public:
    FigurePlanner(const fs::path& sources, const Drawings& drawings, Plan& plan)
        : rigs_(sources / "skeletons/rigs"), drawings_(drawings), plan_(plan) {
        plan.attempt([&] { bolts_ = readBolts(sources / "bolts.xml"); });
        plan.attempt([&] { ranges_ = readRanges(sources / "game"); });
    }

    void add(const XmlSource& rows, pugi::xml_node row) {
        const std::string name = rows.text(row, "name");
        if (const auto colour = row.attribute("colour")) {
            const Figure thing(rigs_, rows, row, colour.value());
            return planSkeleton(name, thing.source(), thing.skeleton(), drawings_, plan_);
        }
        for (const auto& side : SIDES) {
            if (side.name == std::string_view("npc") && !row.attribute("nobodys")) continue;
            const Figure figure(rigs_, rows, row, side.colour);
            for (const auto picture : figure.skeleton().children("Picture"))
                if (const std::string part = picture.attribute("name").value();
                    !drawings_.hasPart(part))
                    rows.fail(row, "nothing is drawn as \"" + part + '"');
            planSkeleton(name + '-' + side.name, figure.source(), figure.skeleton(), drawings_,
                         plan_);
            if (&side == SIDES && name.starts_with("unit-"))
                addTimes(name.substr(5), rows, row, figure);
        }
    }

private:
    /// Tells the game when the blows of the figure land, and what flies from it.
    void addTimes(const std::string& name, const XmlSource& rows, pugi::xml_node row,
                  const Figure& figure) {
        Values times{{"name", name}};
        const auto attack = figure.clip("attack"), heal = figure.clip("heal");
        const std::string bolt = boltOf(name, row);
        // Whoever shoots hits when the bolt arrives, but not before the shooter stands again.
        if (attack)
            times[bolt.empty() ? "damageFlyupTime" : "attackImpactTime"] =
                milliseconds(attack, bolt.empty() ? "blow" : "settled");
        if (attack.attribute("shake")) times["impactShake"] = "1";
        if (heal) times["healImpactTime"] = milliseconds(heal, "blow");
        if (heal) times["healImpactAnimation"] = "heal-1x1";
        plan_.tableRows["objectAnimation"].push_back(times);
        // The usual shadow is as wide as two feet.
        if (const double shadow = figure.number("shadow"))
            plan_.tableRows["objectPositioning"].push_back(
                {{"name", name}, {"shadowScale", fmt::format("{}", shadow)}});
        if (bolt.empty()) return;
        if (!bolts_.count(bolt)) rows.fail(row, "there is no bolt \"" + bolt + '"');
        Values flight = bolts_[bolt];
        flight["name"] = name;
        flight["delay"] = attack ? milliseconds(attack, "blow") : "0";
        plan_.shots[name] = flight["delay"];
        if (const auto from = attack.attribute("from")) flight["offset"] = from.value();
        plan_.tableRows["projectileAnimation"].push_back(flight);
    }

    /// Who reaches only the next tile strikes with what is in the hand; who reaches farther and has
    /// nothing to shoot throws ink.
    std::string boltOf(const std::string& name, pugi::xml_node row) const {
        const std::string bolt = row.attribute("bolt").value();
        const auto range = ranges_.find(name);
        if (range == ranges_.end()) return bolt;
        if (range->second <= 1) return "";
        return bolt.empty() ? "ink" : bolt;
    }

    static std::string milliseconds(pugi::xml_node clip, const char* moment) {
        return fmt::format("{:.0f}", clip.attribute(moment).as_double() * 1000);
    }

    const fs::path rigs_;
    const Drawings& drawings_;
    Plan& plan_;
    std::map<std::string, Values> bolts_;
    std::map<std::string, double> ranges_;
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
