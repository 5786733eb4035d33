#pragma once

#include "base/BusListener.h"

namespace quill {

class ILocalStorage;
class ISafeLocalStorage;
class User;

/// Brings what earlier releases kept on this device into the present form, once. The old files
/// stay.
class MigrateStorage : public BusListener {
public:
    void postConstruct();

private:
    void check();
    void migrate();
    void copyAccountValue(const char* key);
    bool copyOthers();
    void onCopied(bool copied);
    bool isSet(const char* flag);
    void set(const char* flag);

    Inject<ILocalStorage> storage_;
    Inject<ISafeLocalStorage> safeStorage_;
    Inject<User> user_;
    std::size_t copiesLeft_ = 0;
    bool allCopied_ = true;
};

}  // namespace quill
