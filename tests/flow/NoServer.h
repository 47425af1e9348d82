// The game's account while no server answers. Its destructor also ends its network thread, so that later tests can start
// players in processes of their own.
#pragma once
#include "engine/Bench.h"
#include "engine/Scene.h"
#include "player/api/Bucket.h"
#include "player/api/GameApiOperator.h"

class NoServer {
public:
    explicit NoServer(engine::Bench& bench) : bench(bench) {
        NakamaService::UseLines(std::make_shared<online::ServerLines>(online::ServerAddress{.host = "127.0.0.1", .port = 1}));
        Bucket::Init();
    }
    ~NoServer() {
        if (NakamaService* service = NakamaService::Instance()) engine::Destroy(service->GetNode());
        bench.Frame();
        NakamaService::UseLines({});
    }

private:
    engine::Bench& bench;
};
