#pragma once

#include "base/BusListener.h"

namespace quill {

class ILocalStorage;
class SoundController;

/// The player's volumes, from 0 to 1, kept on the device.
class SoundSettings : public BusListener {
public:
    static constexpr Event<> UPDATED{"globalMusicVolumeUpdate"};

    void postConstruct();

    double musicVolume() const { return musicVolume_; }
    double soundFxVolume() const { return soundFxVolume_; }
    void setMusicVolume(double volume);
    void setSoundFxVolume(double volume);

private:
    void read();
    void saveMusic();
    void saveSoundFx();

    double readVolume(const char* key);

    Inject<ILocalStorage> storage_;
    Inject<SoundController> sounds_;
    // Silence until the player's wish is known.
    double musicVolume_ = 0;
    double soundFxVolume_ = 0;
};

}  // namespace quill
