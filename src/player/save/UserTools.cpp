/*
 * Opens the folder for all records, if UserProperty is set.
 */
#include "player/save/UserTools.h"

#include "engine/Device.h"
#include "player/save/RecordFile.h"

void UserTools::OpenUserLocalFile() const {
    if (UserProperty) engine::GetDevice().openFolder(RecordFile::getPath());
}
