#pragma once

#include "controller/bus/BusListener.h"

namespace client {

class ILocalStorage;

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

    Inject<ILocalStorage> storage_;
    double musicVolume_ = 0.5;
    double soundFxVolume_ = 0.5;
};

}  // namespace client
