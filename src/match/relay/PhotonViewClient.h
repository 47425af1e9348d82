// Represents one player on every client of the room: a client needs its own to send and receive what happens.
#pragma once
#include "engine/Behaviour.h"
#include "online/RelayView.h"

class PhotonViewClient : public engine::Behaviour {
public:
    static constexpr const char* templateName = "Prefabs/System/PhotonView";
    static engine::Node* Make();

    static inline engine::Ref<PhotonViewClient> mine;  // the local player's
    static bool IsReady() { return mine && mine->photonview->Id() != 0; }

    engine::Ref<online::RelayView> photonview;

    void Start() override;
};
