/*
 * Turns the root to the target, converts the target's position to local coordinates through
 * t_focus, and restarts the tween towards it.
 */
#include "arena/action/Toss.h"

void Toss::StartMove(const engine::Node* target) {
    t_root->LookAt(target->GetPosition());
    t_focus->SetPosition(target->GetPosition());
    tweenPos->to = t_focus->GetLocalPosition();
    t_root->SetActive(true);
    tweenPos->GetNode()->SetActive(true);
    tweenPos->ResetToBeginning();
    tweenPos->PlayForward();
    if (anim) anim->Play("toss");
}
