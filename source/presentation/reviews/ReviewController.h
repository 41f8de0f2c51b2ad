#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/gameplay/Stages.h"
#include "match/umpiring/Appeal.h"
#include "match/umpiring/Review.h"
#include "presentation/cutscenes/CutSceneID.h"

#include <string_view>

class BallTracking;
class EdgeDetection;
class UIDRSSelection;

// Runs a player review, from the offer to the umpire's final signal. The match waits for it at Stage::Decision.
class ReviewController : public Component
{
    REFLECTED(ReviewController);

protected:
    void OnStart() override;

private:
    void OnDecision(Resume resume);
    void OnChosen(bool isTaken);
    void OnSceneSignal(CutSceneID scene, std::string_view signal);

    Routine Run(ReviewSide side, Resume resume);
    Routine Offer(ReviewSide side);
    Routine CountDown(ReviewSide side, bool isPlayersChoice);
    Routine ReplayToContact(int team);
    Routine Examine();
    Routine Announce();

    Handle<UIDRSSelection> m_Screen;
    Handle<BallTracking>   m_BallTracking;
    Handle<EdgeDetection>  m_EdgeDetection;

    Appeal        m_Appeal;  // a copy, because the replay has an outcome of its own
    ReviewVerdict m_Verdict;
    bool          m_IsOffered = false;  // the player hasn't answered yet
    bool          m_IsTaken   = false;
};
