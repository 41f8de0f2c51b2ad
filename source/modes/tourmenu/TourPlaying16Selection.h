#pragma once

#include "data/tables/PlayerDetails.h"
#include "engine/Handle.h"
#include "modes/tours/TourPrefs.h"
#include "ui/framework/AnimatableState.h"

class Button;
class GameObject;
class Routine;
class Text;

// The player chooses a squad of sixteen before each series of a tour.
class TourPlaying16Selection : public Orvel::UI::AnimatableState
{
    REFLECTED(TourPlaying16Selection);

protected:
    void OnShow() override;

private:
    void BeginKeys();
    void Refresh();
    void OnPlayerTapped(const PlayerDetails& player);
    void OnSquadRowTapped(std::size_t row);
    void OnClickAutoSelect();
    void OnNext();

    Routine SelectBest();

    Handle<Text>       m_HeaderText;
    Handle<Text>       m_InfoText;
    Handle<Text>       m_PlayerCount;
    Handle<GameObject> m_AllSample;
    Handle<GameObject> m_SquadSample;
    Handle<GameObject> m_ProcessPanel;  // covers the screen while the squad is selected
    Handle<Button>     m_AutoSelectButton;
    Handle<Button>     m_NextButton;

    SeriesSequence             m_Format = SeriesSequence::Test;
    std::vector<PlayerDetails> m_TeamData;
    std::vector<PlayerDetails> m_Final16;
};
