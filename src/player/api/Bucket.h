// The game API: how screens and matches read and change the player's data. Each area has its own header.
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

void Init();  // once, after LocalMachine::Client::Init()

GameApiOperator& operation();  // created on first use

// Purchases, one after the other; the shop waits for them.
SequenceJobManager& EconomyJobManager();
void ClearAllJobManager();

}  // namespace Bucket
