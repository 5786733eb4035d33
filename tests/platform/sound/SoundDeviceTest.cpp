#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sndfile.h>

#include "platform/sound/SoundDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

#include "platform/sound/Speakers.h"
#include "platform/sound/TimedSoundDevice.h"

namespace platform {
namespace {

constexpr int RATE = 44100;
constexpr int WAV = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
constexpr int MP3 = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III;

// Each sample tells its place, so that one can hear what is played.
std::int16_t sampleAt(std::size_t frame) { return static_cast<std::int16_t>(frame % 9973); }

Bytes record(double seconds, int format = WAV) {
    std::string name = std::filesystem::temp_directory_path() / "sound-XXXXXX";
    ::close(::mkstemp(name.data()));
    std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * RATE));
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = sampleAt(i);
    SF_INFO info{.samplerate = RATE, .channels = 1, .format = format};
    SNDFILE* file = sf_open(name.c_str(), SFM_WRITE, &info);
    sf_writef_short(file, samples.data(), static_cast<sf_count_t>(samples.size()));
    sf_close(file);
    std::ifstream written(name, std::ios::binary);
    Bytes bytes(std::istreambuf_iterator<char>(written), {});
    std::filesystem::remove(name);
    return bytes;
}

struct Heard {
    float left;
    float right;
};

// Speakers that are heard by the test alone, as far as it listens.
struct Headphones {
    ALCdevice* device = alcLoopbackOpenDeviceSOFT(nullptr);
    TimedSoundDevice sounds{std::make_shared<Speakers>(device, ATTRIBUTES)};

    static constexpr ALCint ATTRIBUTES[] = {ALC_FORMAT_CHANNELS_SOFT,
                                            ALC_STEREO_SOFT,
                                            ALC_FORMAT_TYPE_SOFT,
                                            ALC_FLOAT_SOFT,
                                            ALC_FREQUENCY,
                                            RATE,
                                            0};

    /// What is heard while nobody hands on any sounds, in the unit of the samples.
    std::vector<Heard> listenAlone(double seconds) {
        std::vector<Heard> heard(std::lround(seconds * RATE));
        alcRenderSamplesSOFT(device, heard.data(), static_cast<ALCsizei>(heard.size()));
        for (Heard& frame : heard) frame = {frame.left * 32768, frame.right * 32768};
        return heard;
    }

    std::vector<Heard> listen(double seconds) {
        std::vector<Heard> heard;
        for (double time = 0; time < seconds; time += 0.05) {
            const auto more = listenAlone(0.05);
            heard.insert(heard.end(), more.begin(), more.end());
            sounds.update(0.05);
        }
        return heard;
    }
};

TEST(SoundDevice, ReadsTheFormatsOfTheContent) {
    const auto device = makeSilentSoundDevice();
    for (const int format : {WAV, MP3}) {
        for (const double seconds : {0.5, 8.0}) {
            const auto sound = device->decode(record(seconds, format));
            ASSERT_TRUE(sound) << sound.error().text;
            EXPECT_NEAR((*sound)->seconds(), seconds, 0.001);
        }
    }
}

TEST(SoundDevice, RefusesDamagedFiles) {
    const auto device = makeSilentSoundDevice();
    const Bytes brief = record(0.5, MP3);
    const Bytes lengthy = record(8, MP3);
    const Bytes rows[] = {
        "",
        "<html>404 Not Found</html>",
        Bytes(5000, '\0'),
        brief.substr(0, 100),
        brief.substr(0, brief.size() / 2),
        lengthy.substr(0, lengthy.size() - 500),
        record(0),
    };
    for (const Bytes& file : rows) EXPECT_FALSE(device->decode(file)) << file.size();
}

TEST(SoundDevice, KeepsTimeWithAndWithoutSpeakers) {
    Headphones headphones;
    const auto silent = makeSilentSoundDevice();
    for (SoundDevice* device : {silent.get(), static_cast<SoundDevice*>(&headphones.sounds)}) {
        SCOPED_TRACE(device == silent.get() ? "silent" : "with speakers");
        const auto sound = *device->decode(record(1));
        std::string ends;
        const auto twice = device->play(sound, {.startMilliseconds = 250, .repeats = 1});
        const auto endless = device->play(sound, {.repeats = PlayOptions::FOR_EVER});
        const auto stopped = device->play(sound, {});
        twice->onEnd([&] {
            ends += "twice ";
            device->play(sound, {})->onEnd([&] { ends += "next "; });
        });
        endless->onEnd([&] { ends += "endless "; });
        stopped->onEnd([&] { ends += "stopped "; });

        device->update(0.5);
        EXPECT_EQ(twice->position(), 750);
        stopped->stop();
        EXPECT_EQ(stopped->position(), 500);
        device->suspend(true);
        device->update(5);
        device->suspend(false);
        device->update(0.5);
        EXPECT_EQ(twice->position(), 250) << "a repeat begins at 0";
        device->update(0.749);
        EXPECT_EQ(ends, "");
        device->update(0.001);
        EXPECT_EQ(ends, "twice ");
        EXPECT_FALSE(twice->isPlaying());
        device->update(0.999);
        EXPECT_EQ(ends, "twice ");
        device->update(1000.001);
        EXPECT_EQ(ends, "twice next ");
        EXPECT_TRUE(endless->isPlaying());
    }
}

TEST(SoundDevice, LetsEverySampleBeHeardOnce) {
    // The shorter one is held decoded, the longer one decoded while it plays.
    for (const double seconds : {0.3, 7.0}) {
        SCOPED_TRACE(seconds);
        Headphones headphones;
        const auto sound = *headphones.sounds.decode(record(seconds));
        headphones.sounds.play(sound, {.startMilliseconds = 100, .repeats = 2, .volume = 2});
        const auto heard = headphones.listen(3 * seconds + 0.5);
        const auto length = static_cast<std::size_t>(seconds * RATE);
        const std::size_t first = RATE / 10;
        for (std::size_t i = 0; i < heard.size(); ++i) {
            const std::size_t frame = i + first;
            const int expected = frame < 3 * length ? 2 * sampleAt(frame % length) : 0;
            ASSERT_NEAR(heard[i].left, expected, 1) << i;
            ASSERT_NEAR(heard[i].right, expected, 1) << i;
        }
    }
}

TEST(SoundDevice, GoesOnAfterTheClientWasBusy) {
    Headphones headphones;
    const auto sound = *headphones.sounds.decode(record(7));
    headphones.sounds.play(sound, {});
    EXPECT_EQ(headphones.listenAlone(3).back().left, 0) << "the pieces last for two seconds";
    headphones.sounds.update(0.01);
    EXPECT_NEAR(headphones.listen(0.05)[1000].left, sampleAt(2 * RATE + 1000), 1);
}

TEST(SoundDevice, PlaysManySoundsButNotAnyNumber) {
    Headphones headphones;
    const auto sound = *headphones.sounds.decode(record(1));
    std::vector<std::shared_ptr<SoundChannel>> channels;
    while (const auto channel = headphones.sounds.play(sound, {.volume = 0})) {
        channels.push_back(channel);
        ASSERT_LT(channels.size(), 1000u);
    }
    EXPECT_GE(channels.size(), 64u);
    channels.front()->stop();
    EXPECT_TRUE(headphones.sounds.play(sound, {}));
    EXPECT_FALSE(headphones.sounds.play(nullptr, {}));
}

}  // namespace
}  // namespace platform
