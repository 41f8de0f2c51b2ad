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

// The toss. It plays along with the toss scene, which it holds whenever the player has to answer. Without the scene, or once that
// is skipped, the same questions follow each other at once.
//
// In an online match one player calls, and the winner chooses. Online play says who does what here, and passes on what the others did.
class UITossSelection : public OpeningScreen
{
    REFLECTED(UITossSelection);

public:
    struct Seat
    {
        bool calls         = true;
        bool chooses       = true;  // if his side wins
        bool facesComputer = false;
        bool hasPartner    = false;
        bool partnerCalls  = false;
    };
    void PlayOnline(Seat seat) { m_OnlineSeat = seat; }

    // Made here; the result as this side sees it.
    Listeners<Defines::TossResult, int> onCalled;  // and the face that was called
    Listeners<Defines::TossResult>      onChosen;

    // Made by another player.
    void TakeCall(Defines::TossResult toss, int coinFace);
    void TakeChoice(Defines::TossResult toss);

    bool GetAwaitsCall() const { return m_Phase == Phase::Calling; }  // by anybody
    bool GetAwaitsChoice() const { return m_Phase == Phase::Choosing; }
    bool GetIsHeadsCalled() const { return m_IsHeadsCalled; }
    bool GetIsWon() const;    // by this side, as far as anybody knows
    bool GetIsAsked() const;  // the player at this device has to answer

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
    int                 m_CoinFace       = -1;  // on which it lands, once somebody has called
    bool                m_IsScenePlaying = false;
};
