#include <iterator>

#include "base/BusListener.h"
#include "base/Split.h"
#include "client/core/account/User.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "platform/data/Json.h"

namespace quill {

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

INJECTABLE(MigrateStorage)

namespace {

constexpr const char* REPO = "isMigrationComplete";
// The first two steps copied from stores that this system never had.
constexpr const char* FROM_V1[] = {"isComplete", "migration_2"};
constexpr const char* FROM_V2 = "migration_3";

constexpr const char* ACCOUNT_KEYS[] = {
    "id",   "attributionCode", "dateCreated", "deviceAccount", "devicePassword", "email",
    "name", "steamId",         "token"};

// Each is kept for one user.
constexpr std::string_view TUTORIAL_STEPS =
    "FirstMatch StartNuxPrompt StartNux AccountScreenShown AccountNewPlayer "
    "ShowGreetings ShowPlayableCard SecondTurnIntro SelectUnit MoveUnit SubmitButton "
    "AccountLoginExisting FirstMatchDestroyBase LoadNewPack LoadPackImages LoadPackCMS "
    "DisplayNewPack LoadStartScreen DrawStartScreen OpenPacksButton GoToPacksScreen "
    "OpenPack OpenPackSuccess ShowBackButton ClickBackButton QuestsLoaded ShowQuests "
    "GoToBattleScreen TutorialLost IntroPirateMatch PiratePlayedUnit "
    "PirateMatchGoldTurn3 PirateMatchGoldTurn4 PirateMatchExpensiveUnit WarlockBegin "
    "WarlockZoneEnemy WarlockZonePartTwo WarlockTooltip2 CrusadersStart CrusadersHeal "
    "DeckEditInstructions DeckEditComplete ProcessVictory_ MulliganExplain "
    "Track_SelectedUnit Track_MovedUnit Track_SubmittedTurn Track_PlayedUnit "
    "PirateVictoryPopupsComplete";

constexpr struct {
    const char* repo;
    const char* key;
} OTHERS[] = {{"AlertUnlock", "tournament"},     {"AlertUnlock", "campaigns"},
              {"userSettings", "fullScreen"},    {"amplitudeRepo2", "userGuid"},
              {"amplitudeRepo2", "installTime"}, {"sound", "musicVolume"},
              {"sound", "soundFxVolume"}};

}  // namespace

void MigrateStorage::postConstruct() {
    listen(StorageEvent::STORAGE_READY, &MigrateStorage::check);
    listen(UserEvent::READY, &MigrateStorage::check);
    check();
}

void MigrateStorage::check() {
    if (!safeStorage_->isReady() || !storage_->isReady() || !user_->hasId()) return;
    unlisten(StorageEvent::STORAGE_READY, &MigrateStorage::check);
    unlisten(UserEvent::READY, &MigrateStorage::check);
    migrate();
}

void MigrateStorage::migrate() {
    const bool fromV2 = !isSet(FROM_V2);
    for (const char* flag : FROM_V1) {
        if (fromV2) storage_->migrateDataToV3(REPO, flag);
        if (!isSet(flag)) set(flag);
    }
    if (!fromV2) return;
    copiesLeft_ = std::size(ACCOUNT_KEYS) + 1;
    for (const char* key : ACCOUNT_KEYS) copyAccountValue(key);
    onCopied(copyOthers());
}

// What could not be copied is tried again at the next start.
void MigrateStorage::onCopied(bool copied) {
    allCopied_ &= copied;
    if (--copiesLeft_ == 0 && allCopied_) set(FROM_V2);
}

void MigrateStorage::copyAccountValue(const char* key) {
    const json::value value = storage_->getMigrationDataFromV2(Auth::REPO, key);
    if (!value.is_string()) return onCopied(true);
    storage_->setData(Auth::REPO, key, value, false,
                      life_.guard([this](bool copied) { onCopied(copied); }));
}

bool MigrateStorage::copyOthers() {
    bool allCopied = true;
    for (const std::string& step : split(TUTORIAL_STEPS, ' ')) {
        allCopied &= storage_->migrateDataToV3("userNux", step + "_" + user_->userId());
    }
    for (const auto& [repo, key] : OTHERS) allCopied &= storage_->migrateDataToV3(repo, key);
    return allCopied;
}

bool MigrateStorage::isSet(const char* flag) { return storage_->getAsString(REPO, flag) == "1"; }

void MigrateStorage::set(const char* flag) { storage_->setData(REPO, flag, "1"); }

}  // namespace quill
