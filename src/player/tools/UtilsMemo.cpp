#include "player/tools/UtilsMemo.h"

#include "player/UserData.h"
#include "player/views/Record.h"

OwnerTools::ObjectUtility* UtilsMemo::Initialize(User::UserData& user) {
    user.OnUpdateRaw.push_back([&user] { user.m_userproperty->GameData.Record.Memo.text = user.Record->Memo.PassToJson(); });
    return ObjectUtility::Initialize(user);
}
