/*
 * Waits for the local storage to report an error and then opens a dialog with a localized title
 * and body, whatever the error was.
 */
#include "core/game/dlc/DLCManager.h"

#include "controller/window/DialogPopupController.h"
#include "framework/storage/GeneralLocalStorage.h"

namespace client {

INJECTABLE(DLCManager)

void DLCManager::postConstruct() {
    listen(GeneralLocalStorage::STORAGE_ERROR, &DLCManager::onStorageError);
}

void DLCManager::onStorageError() {
    dialogs_->basicWithTitle(localeText("dialog.storageError.title"),
                             localeText("dialog.storageError.body"));
}

}  // namespace client
