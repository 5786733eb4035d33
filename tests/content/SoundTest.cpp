#include <gmock/gmock.h>

#include <cmath>
#include <fstream>
#include <numbers>

#include "content/pack/Kinds.h"
#include "content/pack/sound/Effects.h"
#include "content/pack/sound/Music.h"
#include "platform/sound/SoundFile.h"
#include "tests/support/Folder.h"

namespace pack::sound {
namespace {

/// What players hear of a sound: its MP3, decoded again.
Frames hear(Frames frames, const Level& level) {
    master(frames, level);
    const std::string mp3 = toMp3(frames, level.isMusic);
    const auto file =
        platform::SoundFile::open(std::make_shared<const platform::Bytes>(mp3.begin(), mp3.end()));
    std::vector<platform::StereoFrame> samples((*file)->frames());
    (*file)->read(samples.data(), samples.size());
    Frames heard;
    for (const auto& [left, right] : samples) heard.push_back({left / 32768.f, right / 32768.f});
    return heard;
}

class Sounds : public testing::Test {
protected:
    XmlSource source(const std::string& text) {
        std::ofstream(folder_.path / "s.xml") << text;
        return XmlSource(folder_.path / "s.xml");
    }

private:
    const test::Folder folder_;
};

/// How strong a pitch is in a part of a sound.
double strengthOf(double pitch, const Frames& frames, double from, double to) {
    double real = 0, imaginary = 0;
    for (auto i = static_cast<std::size_t>(from * RATE); i < to * RATE; ++i) {
        const double turn = 2 * std::numbers::pi * pitch * static_cast<double>(i) / RATE;
        real += frames[i][0] * std::cos(turn);
        imaginary += frames[i][0] * std::sin(turn);
    }
    return std::hypot(real, imaginary);
}

TEST_F(Sounds, ALoopHasItsLengthItsLoudnessItsNotesAndNoSeam) {
    const Piece piece = readPiece(source(R"(<Music bar="2" units="4">
        <Tune name="a" chords="D5 | Am">A4 | e4</Tune>
        <Section plays="a a"><Player is="recorder" octave="1"/>
        <Player is="viol" figure="1"/></Section></Music>)"));
    const Frames heard = hear(play(piece), piece.level);

    EXPECT_EQ(std::ssize(heard), 8 * RATE);
    EXPECT_NEAR(loudnessOfWhole(heard), -18, 0.5);
    for (const auto& [begin, pitch] : {std::pair{0, 880.0}, {2, 1318.5}, {4, 880.0}}) {
        const auto strength = [&, from = begin + 0.3](double factor) {
            return strengthOf(pitch * factor, heard, from, from + 1);
        };
        EXPECT_GT(strength(1), 5 * std::max(strength(1.0595), strength(1 / 1.0595)));
    }
    EXPECT_LT(std::abs(heard.back()[0] - heard.front()[0]), 0.001);
}

TEST_F(Sounds, AnEffectIsHeardAtOnceAndAsLoudAsItsClass) {
    const XmlSource table = source(R"(<Effects>
        <Class name="quiet" loudness="-25"/><Class name="loud" loudness="-14" room="0.4"/>
        <Part name="knock"><Voice wave="wood" pitch="600" fade="0.03"/></Part>
        <Part name="string"><Notes is="lute">d</Notes></Part>
        <Sound name="a" class="quiet" parts="knock"/>
        <Sound name="b" class="loud" parts="knock*0.5 string@0.2!0.5"/></Effects>)");
    for (const auto row : table.root().children("Sound")) {
        SCOPED_TRACE(row.attribute("name").value());
        const Effect effect = readEffect(table, row);
        const Frames heard = hear(play(effect), effect.level);
        EXPECT_NEAR(loudnessOfLoudestMoment(heard), effect.level.loudness, 1);
        float loudest = 0;
        for (const Frame& frame : heard) loudest = std::max(loudest, std::abs(frame[0]));
        EXPECT_LT(loudest, 0.9);
        const auto first = std::find_if(heard.begin(), heard.end(), [&](const Frame& frame) {
            return std::abs(frame[0]) > loudest / 10;
        });
        EXPECT_LT(first - heard.begin(), RATE / 100);
    }
}

}  // namespace
}  // namespace pack::sound
