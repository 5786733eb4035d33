/*
 * Lets the sound system play into a fake device and checks what can be heard at given moments of
 * simulated time. Each packaged file contains its own name, which travels through decode into a
 * sound and through play into a channel, where heard() and last() find it. Channels don't progress
 * by themselves: a test sets the position by hand and calls end() to finish a sound. Fades and
 * delays run only while the clock is advanced.
 */
#include <gtest/gtest.h>

#include "client/framework/app/AppPauseState.h"
#include "client/framework/sound/SoundSettings.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/sound/SoundDevice.h"
#include "rules/state/match/MatchEvent.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

/// A sound is its name here, and lasts as long as the device says.
struct NamedSound : platform::Sound {
    explicit NamedSound(std::string file) : name(std::move(file)) {}
    double seconds() const override { return 10; }

    std::string name;
};

// Keeps the orders of the sound system as plain values. Its position stays where a test puts it,
// and it counts as playing until stop() or end() says otherwise.
struct Channel : platform::SoundChannel {
    void setVolume(double to) override { volume = to; }
    std::int32_t position() const override { return milliseconds; }
    void stop() override { playing = false; }
    bool isPlaying() const override { return playing; }
    void onEnd(std::function<void()> function) override { ended = std::move(function); }

    std::string name;
    platform::PlayOptions options;
    double volume = 0;
    std::int32_t milliseconds = 0;
    bool playing = true;
    std::function<void()> ended;
};

struct Speaker : platform::SoundDevice {
    platform::Result<std::shared_ptr<platform::Sound>> decode(platform::BytesView file) override {
        // The bytes of the file become the name of the sound, so no real audio is needed.
        return std::shared_ptr<platform::Sound>(
            std::make_shared<NamedSound>(std::string(file.begin(), file.end())));
    }
    std::shared_ptr<platform::SoundChannel> play(const std::shared_ptr<platform::Sound>& sound,
                                                 const platform::PlayOptions& options) override {
        const auto channel = std::make_shared<Channel>();
        // The cast relies on decode() above being the only source of sounds for this device.
        channel->name = static_cast<NamedSound&>(*sound).name;
        channel->options = options;
        channel->volume = options.volume;
        channel->milliseconds = options.startMilliseconds;
        channels.push_back(channel);
        return channel;
    }
    void update(double) override {}
    void suspend(bool) override {}

    // Stopped channels stay in the list, so their options can still be read and the order of
    // starting is kept.
    std::vector<std::shared_ptr<Channel>> channels;
};

struct Sounds : testing::Test, test::Client {
    Sounds() {
        for (const char* name : {"intro", "battle", "sting", "other", "knock", "blank"})
            (void)packaged.write("sound/" + std::string(name) + ".mp3", name);
        get<AppPauseState>().setup(&stage);
        openStorage();
        advance(0.02);
    }

    /// What can be heard, in the order in which it began.
    std::string heard() const {
        // Volumes up to a millionth count as silence, so a channel that has faded out but was not
        // stopped is left out.
        std::string names;
        for (const auto& channel : speaker.channels)
            if (channel->playing && channel->volume > 1e-6) names += channel->name + " ";
        return names;
    }
    // Searches from the back because a track that was started again has several channels, and the
    // newest one counts.
    Channel& last(const std::string& name) {
        for (auto i = speaker.channels.rbegin(); i != speaker.channels.rend(); ++i)
            if ((*i)->name == name) return **i;
        throw std::logic_error("nobody has heard " + name);
    }
    // The channel has to be silent before the callback runs, as it would be on a real device. The
    // short advance lets the system act on it.
    void end(const std::string& name) {
        Channel& channel = last(name);
        channel.playing = false;
        channel.ended();
        advance(0.02);
    }

    Speaker speaker;
    // The comma operator maps the device before the system is fetched; the other way round the
    // system would be created without this speaker. For the same reason speaker is declared first.
    SoundSystem& system =
        (injector.mapInstance<platform::SoundDevice>(speaker), get<SoundSystem>());
};

TEST_F(Sounds, ANewTrackWaitsForTheOldOneToFade) {
    system.playMusic(MusicPref{"intro", true});
    advance(0.09);
    EXPECT_EQ(heard(), "");
    advance(0.05);
    EXPECT_EQ(heard(), "intro ");
    EXPECT_EQ(last("intro").options.repeats, platform::PlayOptions::FOR_EVER);
    EXPECT_NEAR(last("intro").volume, 0.5, 1e-9);

    // Asking for the track that is already playing starts no second channel. The request for
    // battle follows at once and wins, but it has to wait while intro fades, which is over between
    // 0.49 and 0.64 s.
    system.playMusic(MusicPref{"intro", false});
    system.playMusic(MusicPref{"battle", false});
    advance(0.49);
    EXPECT_EQ(heard(), "intro ");
    advance(0.15);
    EXPECT_EQ(heard(), "");
    advance(0.05);
    EXPECT_EQ(heard(), "battle ");

    // After a delay it comes softly, and what was asked for meanwhile is forgotten.
    system.playMusic(MusicPref{"other", true}, 2);
    // Replaces the request for other that is still waiting out its own delay. With the last
    // argument true the volume climbs slowly: below 0.05 at 2.15 s and at 0.5 a second later,
    // whereas the first intro was at 0.5 after 0.14 s.
    system.playMusic(MusicPref{"intro", true}, 2, true);
    advance(2.05);
    EXPECT_EQ(heard(), "");
    advance(0.1);
    EXPECT_LT(last("intro").volume, 0.05);
    advance(1);
    EXPECT_EQ(heard(), "intro ");
    EXPECT_NEAR(last("intro").volume, 0.5, 1e-9);

    // An empty preference asks for silence, so the music fades and nothing follows.
    system.playMusic({});
    advance(2.1);
    EXPECT_EQ(heard(), "");
}

TEST_F(Sounds, ATrackThatEndsComesAgain) {
    system.playMusic(MusicPref{"battle", false});
    advance(0.2);
    end("battle");
    // end() has already used 0.02 s, so the track is still away at 3.92 s and back at 4.12 s.
    advance(3.9);
    EXPECT_EQ(heard(), "");
    advance(0.2);
    EXPECT_EQ(heard(), "battle ");
}

TEST_F(Sounds, TheMusicGoesOnAfterStings) {
    system.playMusic(MusicPref{"battle", false});
    advance(0.2);
    // The device doesn't count time, so the position is set by hand; the sting interrupts the
    // track there, and the channel that follows must start at 4321 ms.
    last("battle").milliseconds = 4321;
    system.playSting("sting");
    advance(0.2);
    EXPECT_EQ(heard(), "sting ");
    // A second one takes the place of the first, and the music still knows where it was.
    system.playSting("other");
    advance(0.2);
    EXPECT_EQ(heard(), "other ");
    end("other");
    advance(0.9);
    EXPECT_EQ(heard(), "battle ");
    EXPECT_EQ(last("battle").options.startMilliseconds, 4321);
    EXPECT_EQ(system.currentSting(), "");

    // A sting without a file must not leave the music interrupted. The track is heard again within
    // a second, and its usual return about 4 s after its end still works.
    system.playSting("one that is missing");
    advance(1);
    EXPECT_EQ(heard(), "battle ");
    end("battle");
    advance(4.1);
    EXPECT_EQ(heard(), "battle ");
}

TEST_F(Sounds, EffectsOfAMatchEndWithIt) {
    system.playSound("knock");
    system.playInGameSound("sting");
    system.playInGameSound("other");
    system.playInGameSound("sting");  // at the same moment, so once is enough
    system.playSound("battle", {.refId = "bolt", .isInGame = true});
    // Shares the refId with the sound before it and takes its place, so battle is missing below.
    // Its own volume multiplies the effects setting: 0.5 * 0.5 = 0.25.
    system.playSound("intro", {.refId = "bolt", .isInGame = true, .volume = 0.5});
    advance(0.1);
    EXPECT_EQ(heard(), "knock sting other intro ");
    EXPECT_NEAR(last("intro").volume, 0.25, 1e-9);
    // Silences the sounds marked as in-game without waiting for a frame; knock was played outside
    // the match and goes on.
    send(MatchEvent::RESET);
    EXPECT_EQ(heard(), "knock ");
}

TEST_F(Sounds, VolumesReachWhatIsPlaying) {
    auto& settings = get<SoundSettings>();
    system.playMusic(MusicPref{"battle", false});
    system.playSound("knock");
    advance(0.2);
    settings.setMusicVolume(1);
    settings.setSoundFxVolume(0.25);
    // Both settings act on open channels at once, so there is no advance before these checks.
    EXPECT_NEAR(last("battle").volume, 1, 1e-9);
    EXPECT_NEAR(last("knock").volume, 0.25, 1e-9);

    // The track volume works on top of the player's setting, which stays at 1, and it is
    // approached gradually, hence the advance.
    system.setMusicTrackVolume(0);
    advance(0.3);
    EXPECT_EQ(heard(), "knock ");
    settings.setSoundFxVolume(0);
    system.playSound("other");
    advance(0.1);
    EXPECT_EQ(heard(), "");

    // Without effects nobody hears a sting, so the music doesn't stop for it.
    system.setMusicTrackVolume(1);
    system.playSting("sting");
    advance(0.3);
    EXPECT_EQ(heard(), "battle ");
}

TEST_F(Sounds, TheBackgroundIsSilentAndTheTrackBeginsAnew) {
    system.playMusic(MusicPref{"battle", false});
    advance(0.2);
    last("battle").milliseconds = 4321;
    stage.setActive(false);
    EXPECT_EQ(heard(), "");
    system.playSound("knock");
    system.playMusic(MusicPref{"intro", true});
    advance(1);
    EXPECT_EQ(heard(), "");
    stage.setActive(true);
    advance(0.1);
    // The effect requested in the background is lost, not postponed, while the music requested
    // there starts on waking. The blank sound is played before it, and is still listed because
    // nothing ends it here.
    EXPECT_EQ(heard(), "blank intro ");
}

}  // namespace
}  // namespace quill
