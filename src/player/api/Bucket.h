// The game API: all that screens and matches ask about the player and do for him. Each area has a header of its own.
//
//     Bucket::Authen::OnLogin(account, [](const auto& answer) { ... });          // BucketAuthen.h
//     Bucket::UserData::Save(false);                                             // BucketUserData.h
#pragma once
#include "foundation/jobs/JobManager.h"
#include "player/UserData.h"
#include "player/api/AccountInformation.h"
#include "player/api/ApiResult.h"

class GameApiOperator;

namespace Bucket {

void Init();  // once, after the files of this device

GameApiOperator& operation();  // made when it is first asked for

// Purchases, one after the other; the shop waits for them.
SequenceJobManager& EconomyJobManager();
void ClearAllJobManager();

}  // namespace Bucket
