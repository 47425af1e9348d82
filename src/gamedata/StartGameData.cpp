#include "gamedata/StartGameData.h"

#include "foundation/log/LogTools.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/GizmosService.h"
#include "foundation/settings/PlatformDetect.h"
#include "foundation/settings/QualityDetect.h"
#include "foundation/sound/Sound.h"
#include "foundation/sound/SongTools.h"
#include "gamedata/store/Store.h"

void StartGameData() {
    engine::AddBehaviourKinds<GameSetting, LogTools, DebugMessageBox, PlatformDetect, QualityDetect, GizmosService>();
    engine::AddBehaviourKinds<Sound, SoundPlaylist, SongPart, SongTools>();
    engine::AddBehaviourKinds<StoreGame>();
}
