// Stands for one player on every client of his room: who has one can say and hear what happens.
#pragma once
#include "engine/Behaviour.h"
#include "online/RelayView.h"

class PhotonViewClient : public engine::Behaviour {
public:
    static constexpr const char* templateName = "Prefabs/System/PhotonView";
    static engine::Node* Make();

    static inline engine::Ref<PhotonViewClient> mine;  // of the player who sits here
    static bool IsReady() { return mine && mine->photonview->Id() != 0; }

    engine::Ref<online::RelayView> photonview;

    void Start() override;
};
