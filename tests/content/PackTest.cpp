#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <numbers>
#include <set>

#include "content/pack/Atlas.h"
#include "content/pack/Drawings.h"
#include "content/pack/Plan.h"
#include "content/pack/Source.h"
#include "content/pack/Workshop.h"
#include "platform/skeleton/SkeletonReader.h"
#include "tests/support/Folder.h"

namespace pack {
namespace {

namespace fs = std::filesystem;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::Not;

/// A small set of sources in a folder of its own: one drawing, two sheets.
class Pack : public testing::Test {
protected:
    Pack() {
        write("drawings/colours.xml",
              "<Colours><Colour name='red' is='#f00' dark='#800'/></Colours>");
        write("drawings/icons.xml", "<Icons/>");
        write("drawings/shared.svg", "<svg/>");
        write("drawings/dot.svg",
              "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='20' colour='red'>"
              "<rect x='4' y='{height/2}' width='6' height='5' fill='{{colour}.dark}'/></svg>");
        write("sheets/one.xml", "<Sheet><Picture name='dot'/></Sheet>");
        write("sheets/two.xml", "<Sheet><Picture name='low' drawing='dot' height='30'/></Sheet>");
    }

    void write(const std::string& path, const std::string& text) {
        fs::create_directories((folder_ / "from" / path).parent_path());
        std::ofstream(folder_ / "from" / path) << text;
    }

    Outcome pack() { return Workshop(folder_ / "out").carryOut(planContent(folder_ / "from")); }

    bool isThere(const std::string& path) { return fs::exists(folder_ / "out" / path); }

    const test::Folder temporary_;
    const fs::path& folder_ = temporary_.path;
};

TEST_F(Pack, MakesOnlyWhatChanged) {
    EXPECT_EQ(pack().made, 2);
    EXPECT_EQ(pack().made, 0);

    write("sheets/one.xml", "<Sheet><Picture name='dot' height='40'/></Sheet>");
    EXPECT_EQ(pack().made, 1);

    fs::remove(folder_ / "out/two.png");
    EXPECT_EQ(pack().made, 1);
    EXPECT_TRUE(isThere("two.png"));

    write("drawings/colours.xml", "<Colours><Colour name='red' is='#f00' dark='#900'/></Colours>");
    EXPECT_EQ(pack().made, 2);

    fs::remove(folder_ / "from/sheets/two.xml");
    EXPECT_EQ(pack().made, 0);
    EXPECT_FALSE(isThere("two.png"));
    EXPECT_TRUE(isThere("one.png"));
}

TEST_F(Pack, ABrokenSourceKeepsItsOldFilesAndLetsTheOthersBeMade) {
    pack();
    write("sheets/one.xml", "<Sheet><Picture name='dot'/>");
    write("sheets/two.xml", "<Sheet><Picture name='dot'/></Sheet>");
    const Outcome outcome = pack();
    EXPECT_EQ(outcome.made, 1);
    EXPECT_EQ(outcome.faults.size(), 1u);
    EXPECT_TRUE(isThere("one.png"));

    // It is still known whose file that is, so it goes with its source.
    fs::remove(folder_ / "from/sheets/one.xml");
    pack();
    EXPECT_FALSE(isThere("one.png"));
}

TEST_F(Pack, NamesFileAndLineOfAFault) {
    const struct {
        const char* path;
        const char* text;
        const char* fault;
    } rows[] = {
        {"sheets/one.xml", "<Sheet>\n<Picture name='dot'>\n</Sheet>",
         "one.xml:3: Start-end tags mismatch"},
        {"sheets/one.xml", "", "one.xml:1: No document element found"},
        {"sheets/one.xml", "<Sheet>\n<Picture name='x' drawing='y'/></Sheet>",
         "one.xml:2: there is no drawing \"y\""},
        {"sheets/one.xml", "<Sheet>\n<Picture name='dot'/>\n<Picture name='dot'/></Sheet>",
         "one.xml:3: this name stands here twice"},
        {"sheets/one.xml",
         "<Sheet>\n<Picture name='qm_a' drawing='dot'/>\n<Picture name='dot' keys='b a'/></Sheet>",
         "one.xml:3: another picture has the key \"a\""},
        {"drawings/bad.svg", "<svg>\n\n<rect fill='{blue}'/></svg>",
         "bad.svg:3: {blue} stands for nothing (for \"bad\")"},
        {"drawings/bad.svg", "<svg>\n<use href='#nobody'/></svg>",
         "bad.svg:2: nothing is called #nobody (for \"bad\")"},
        {"drawings/bad.svg", "<svg a='{a}'/>",
         "bad.svg:1: the names in braces go round in a circle (for \"bad\")"},
        {"skeletons/s.xml",
         "<Skeleton default='a'><Bone name='b'/>\n<Clip name='a' length='1'><Move bone='b'>\n"
         "<Key at='2' x='0'/></Move></Clip></Skeleton>",
         "s.xml:3: keys stand by rising time, within the clip"},
        {"sounds/s.xml",
         "<Effects><Class name='c' loudness='-20'/><Part name='p'>\n"
         "<Voice wave='sine' pitch='high'/></Part>\n<Sound name='s' class='c' "
         "parts='p'/></Effects>",
         "s.xml:2: pitch=\"high\" is not a number"},
        {"sounds/s.xml",
         "<Effects><Class name='c' loudness='-20'/>\n<Sound name='s' class='c' "
         "parts='p@1'/></Effects>",
         "s.xml:2: there is no part \"p\""},
        {"sounds/s.xml",
         "<Music bar='1' units='4'>\n<Tune name='t' chords='D5 | D5'>A4 | A3</Tune>\n"
         "<Section plays='t'><Player is='lute'/></Section></Music>",
         "s.xml:2: bar 2 lasts 3 units, not 4"},
        {"tables/animations.xml", "<List>\n<Card/></List>",
         "animations.xml:2: a row is <Animation>, not <Card>"},
        {"tables/effectIcons.xml", "<List>\n<Effect name='e' sheet='two' asset='high'/></List>",
         "effectIcons.xml:2: there is no picture \"two/high\""},
        {"localization/en-US/a.xml",
         "<resources><string name='k'>1</string>\n<string name='k'>2</string></resources>",
         "a.xml:2: \"k\" stands in a.xml:1 too"},
    };
    write("sheets/two.xml", "<Sheet/>");
    for (const auto& row : rows) {
        SCOPED_TRACE(row.fault);
        write("sheets/one.xml", "<Sheet/>");
        write(row.path, row.text);
        const bool drawing = std::string(row.path) == "drawings/bad.svg";
        if (drawing) write("sheets/one.xml", "<Sheet><Picture name='bad'/></Sheet>");
        EXPECT_THAT(planContent(folder_ / "from").faults, ElementsAre(EndsWith(row.fault)));
        fs::remove(folder_ / "from" / row.path);
    }
}

TEST_F(Pack, TellsScreensTheirPicturesByKeys) {
    write("sheets/one.xml",
          "<Sheet><Picture name='dot'/><Picture name='qm_plain' drawing='dot'/>"
          "<Picture name='qm_many' drawing='dot' keys='big small:0.4' scale='1.2' squash='2'/>"
          "</Sheet>");
    EXPECT_THAT(pack().faults, ElementsAre());
    EXPECT_EQ(readSource(folder_ / "out/tables/pictures.xml"), R"(<List>
  <Picture name="big" sheet="one" assetName="qm_many" scaleX="1.2" scaleY="0.6"/>
  <Picture name="plain" sheet="one" assetName="qm_plain" scaleX="0.807" scaleY="0.807"/>
  <Picture name="small" sheet="one" assetName="qm_many" scaleX="0.4" scaleY="0.2"/>
</List>
)");
}

TEST_F(Pack, DrawsMomentsOfAnAnimationAndEqualOnesOnce) {
    write("drawings/growing.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='{time*20+20}'>"
          "<rect width='20' height='{time*20+20}'/></svg>");
    write("sheets/one.xml",
          "<Sheet><Frames name='run' drawing='growing' count='2' each='2'/></Sheet>");
    EXPECT_THAT(pack().faults, ElementsAre());
    const std::string xml = readSource(folder_ / "out/one.xml");
    const auto frameOf = [&](const std::string& name) {
        const auto place = xml.find('x', xml.find("\"run-" + name + '"'));
        return xml.substr(place, xml.find("/>", place) - place);
    };
    EXPECT_EQ(frameOf("000"), frameOf("001"));
    EXPECT_EQ(frameOf("002"), frameOf("003"));
    EXPECT_NE(frameOf("001"), frameOf("002"));
    EXPECT_THAT(frameOf("002"), testing::HasSubstr("frameHeight=\"35\""));
}

TEST_F(Pack, DressesARigForBothSides) {
    write("drawings/part.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='20' colour='red'>"
          "<use href='#{name}'/></svg>");
    write("drawings/parts/hats.svg",
          "<svg><rect id='cap' width='9' height='9' fill='{red}'/></svg>");
    write("skeletons/rigs/walker.xml",
          "<Rig hat='none' shoe='none' lean='4' attack='jump'>\n"
          "<Bone name='body' turn='{lean*2}'><Bone name='hat' picture='{hat}'/>"
          "<Bone name='shoe' picture='{shoe}'/></Bone>"
          "<Clip name='idle' length='1'><Move bone='shoe'><Key at='0' x='1'/></Move></Clip>"
          "<Clip name='jump' length='2'/></Rig>");
    write("skeletons/figures/all.xml",
          "<Figures>\n<Figure name='unit-a' rig='walker' hat='cap' lean='45'/></Figures>");
    EXPECT_THAT(pack().faults, ElementsAre());
    EXPECT_TRUE(isThere("unit-a-red.png"));
    const auto skeleton = platform::readSkeleton(readSource(folder_ / "out/unit-a-blue.png"));
    ASSERT_TRUE(skeleton);
    // The foot without a shoe is gone, with all that moved it; the blow is the clip of its row.
    ASSERT_EQ(skeleton->bones.size(), 2u);
    EXPECT_NEAR(skeleton->bones[0].own[2], std::numbers::pi / 2, 0.001);
    EXPECT_EQ(skeleton->bones[1].name, "hat");
    EXPECT_EQ(skeleton->clip("attack")->length, 2);
    EXPECT_EQ(skeleton->clip("jump"), nullptr);
    // A piece has a line around each picture, 3 pixels wide.
    ASSERT_EQ(skeleton->regions.size(), 2u);
    const auto &hat = skeleton->regions[0], &edge = skeleton->regions[1];
    EXPECT_EQ(edge.name, "cap.edge");
    EXPECT_EQ(edge.place.width, hat.place.width + 6);
    EXPECT_EQ(edge.pivot.x, hat.pivot.x + 3);

    const char* faults[][2] = {
        {"cap='hat'", "all.xml:2: this rig knows no \"cap\""},
        {"hat='hood'", "all.xml:2: nothing is drawn as \"hood\""},
    };
    for (const auto& [wears, fault] : faults) {
        write(
            "skeletons/figures/all.xml",
            std::string("<Figures>\n<Figure name='unit-a' rig='walker' ") + wears + "/></Figures>");
        EXPECT_THAT(planContent(folder_ / "from").faults, ElementsAre(EndsWith(fault)));
    }
}

TEST_F(Pack, PutsFiguresOfAnyColourIntoDrawings) {
    write("drawings/colours.xml",
          "<Colours><Colour name='red' is='#ff0000'/><Colour name='blue' is='#0000ff'/>"
          "<Colour name='ink' is='#000000'/></Colours>");
    write("drawings/parts/hats.svg",
          "<svg><rect id='cap' width='9' height='9' fill='{{colour}}'/>"
          "<filter id='light'><feOffset/></filter></svg>");
    write("skeletons/rigs/walker.xml",
          "<Rig hat='none'><Bone name='ground'><Bone name='hat' picture='{hat}'/></Bone></Rig>");
    write("skeletons/figures/all.xml",
          "<Figures><Figure name='unit-a' rig='walker' hat='cap'/></Figures>");
    write("drawings/scene.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' width='60' height='20' colour='red'>"
          "<figure like='unit-a'/><figure rig='walker' hat='cap' colour='blue' "
          "transform='translate(20 0)'/><part name='cap' transform='translate(40 0)'/></svg>");
    const Picture scene = render(Drawings(folder_ / "from").fill("scene", {}));
    const auto isBlue = [&](int x) { return scene.at(x, 5).blue > scene.at(x, 5).red; };
    EXPECT_THAT(std::vector({isBlue(5), isBlue(25), isBlue(45)}), ElementsAre(false, true, false));
}

TEST_F(Pack, MissesWhatTheClientCantStartWithout) {
    write("game/Unit.xml", "<Unit/>");
    write("tables/animations.xml", "<List/>");
    EXPECT_THAT(planContent(folder_ / "from").faults,
                AllOf(Contains("there is no tables/mapSprites.xml"),
                      Not(Contains("there is no tables/animations.xml")),
                      Contains("there are no texts in localization/en-US")));
}

TEST(Atlas, CutsBordersOffAndRemembersThem) {
    Picture whole(30, 20);
    for (int y = 5; y < 9; ++y)
        for (int x = 7; x < 17; ++x) whole.at(x, y) = {200, 100, 50, 255};
    std::vector<Region> regions{{"a", whole, {}, {}}, {"empty", Picture(8, 8), {}, {}}};
    const Picture atlas = packAtlas(regions);

    const auto& [place, frame] = std::tie(regions[0].place, regions[0].frame);
    EXPECT_EQ(std::tie(place.width, place.height), std::make_tuple(10, 4));
    EXPECT_EQ(std::tie(frame.x, frame.y, frame.width, frame.height), std::make_tuple(7, 5, 30, 20));
    EXPECT_EQ(regions[1].frame.width, 8);
    // The clear pixel beside the picture has its colour, for filters that mix the two.
    const Pixel beside = atlas.at(place.x - 1, place.y);
    EXPECT_EQ(std::make_tuple(beside.red, beside.green, beside.blue, beside.alpha),
              std::make_tuple(200, 100, 50, 0));
}

TEST(Atlas, KeepsPicturesApart) {
    std::vector<Region> regions;
    for (int i = 0; i < 120; ++i) {
        Picture picture(3 + i * 37 % 61, 3 + i * 53 % 47);
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x) picture.at(x, y).alpha = 255;
        regions.push_back({"", picture, {}, {}});
    }
    const Picture atlas = packAtlas(regions);
    for (const auto& [name, picture, a, frame] : regions) {
        EXPECT_TRUE(a.x >= 2 && a.y >= 2 && a.x + a.width + 2 <= atlas.width() &&
                    a.y + a.height + 2 <= atlas.height());
        for (const auto& [otherName, otherPicture, b, otherFrame] : regions) {
            const bool apart = a.x + a.width + 2 <= b.x || b.x + b.width + 2 <= a.x ||
                               a.y + a.height + 2 <= b.y || b.y + b.height + 2 <= a.y;
            EXPECT_TRUE(apart || &a == &b);
        }
    }
}

TEST(Content, IsWithoutFaultAndAlwaysTheSame) {
    const char* root = std::getenv("QUILL_ROOT");
    const Plan plan = planContent(fs::path(root ? root : ".") / "content");
    EXPECT_THAT(plan.faults, ElementsAre());
    // One job of each kind: there will be hundreds.
    std::set<std::string> kinds;
    for (const Job& job : plan.jobs) {
        if (!kinds.insert(job.name.substr(0, job.name.find(' '))).second) continue;
        SCOPED_TRACE(job.name);
        const auto one = job.make(), other = job.make();
        ASSERT_EQ(one.size(), other.size());
        for (std::size_t file = 0; file < one.size(); ++file)
            EXPECT_TRUE(one[file].bytes == other[file].bytes) << one[file].path;
    }
    EXPECT_GE(kinds.size(), 6u);
}

}  // namespace
}  // namespace pack
