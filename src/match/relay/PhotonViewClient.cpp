/*
 * Builds the node that stands for a player in the room and, once it starts with a view, reports
 * that player's arrival to RoomConnect.
 */
#include "match/relay/PhotonViewClient.h"

#include "engine/Scene.h"
#include "match/relay/RoomConnect.h"

engine::Node* PhotonViewClient::Make() {
    engine::Node* node = engine::CreateNode("PhotonView");
    engine::Keep(node);
    node->Add<PhotonViewClient>();
    return node;
}

void PhotonViewClient::Start() {
    photonview = GetNode()->Get<online::RelayView>();
    if (!photonview) return;
    if (photonview->IsMine()) mine = this;
    RoomConnect::OnPhotonViewEnteredRoom(*photonview);
}
