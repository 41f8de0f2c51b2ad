#pragma once

#include "core/defines/MatchDefines.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "match/gameplay/Stages.h"
#include "presentation/cutscenes/CutSceneID.h"
#include "setup/prematch/OpeningScreen.h"

#include <string>
#include <string_view>

class GameObject;
class Text;

// The toss. It belongs to the toss scene, which waits while the player has to answer. If there is no scene, or if it is
// skipped, the questions follow each other directly.
//
// In an online match one player calls, and the winner chooses. The online code says what this player does, and passes on what
// the others did.
class UITossSelection : public OpeningScreen
{
    REFLECTED(UITossSelection);

public:
    struct Seat
    {
        bool calls         = true;
        bool chooses       = true;  // if the player's side wins
        bool facesComputer = false;
        bool hasPartner    = false;
        bool partnerCalls  = false;
    };
    void PlayOnline(Seat seat) { m_OnlineSeat = seat; }

    // Called for choices on this device, with the result from this side's point of view.
    Listeners<Defines::TossResult, int> onCalled;  // with the called face
    Listeners<Defines::TossResult>      onChosen;

    // For choices of another player.
    void TakeCall(Defines::TossResult toss, int coinFace);
    void TakeChoice(Defines::TossResult toss);

    bool GetAwaitsCall() const { return m_Phase == Phase::Calling; }  // any player must call
    bool GetAwaitsChoice() const { return m_Phase == Phase::Choosing; }
    bool GetIsCalled() const { return m_CoinFace >= 0; }
    bool GetIsHeadsCalled() const { return m_IsHeadsCalled; }
    bool GetIsWon() const;    // by this side, if it is decided
    bool GetIsAsked() const;  // the player at this device must answer

    void OnCall(int face);  // 0 heads, 1 tails
    void OnChoose(int bats);

protected:
    Stage GetStage() const override { return Stage::Toss; }
    bool  GetIsDue() const override;
    void  OnInitialize() override;
    void  OnShow() override;

private:
    enum class Phase { Walking, Calling, Spinning, Choosing, Decided };

    void OnSceneSignal(CutSceneID scene, std::string_view signal);
    void OnSceneEnded();
    void HoldScene() const;
    void ResumeScene(int coinFace) const;

    void        SetPhase(Phase phase);
    std::string Describe() const;
    void        ShowTossResult();
    void        SaveToss() const;

    void Spin(int coinFace);
    void OnNext();

    Handle<GameObject> m_TossCallScreen;
    Handle<GameObject> m_TossWinSelectionScreen;
    Handle<GameObject> m_BarResult;
    Handle<Text>       m_ResultText;
    Handle<GameObject> m_NextButton;

    std::optional<Seat> m_OnlineSeat;
    Phase               m_Phase          = Phase::Walking;
    Defines::TossResult m_TossResult     = Defines::TossResult::kNone;
    bool                m_IsHeadsCalled  = false;
    int                 m_CoinFace       = -1;  // the winning face, once somebody has called
    bool                m_IsScenePlaying = false;
};
