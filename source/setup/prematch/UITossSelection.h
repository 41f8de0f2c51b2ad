#pragma once

#include "core/defines/MatchDefines.h"
#include "engine/Handle.h"
#include "match/gameplay/Stages.h"
#include "presentation/cutscenes/CutSceneID.h"
#include "setup/prematch/OpeningScreen.h"

#include <string_view>

class GameObject;
class Text;

// The toss. It plays along with the toss scene, which it holds whenever the player has to answer. Without the scene, or once that
// is skipped, the same questions follow each other at once.
class UITossSelection : public OpeningScreen
{
    REFLECTED(UITossSelection);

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

    void SetPhase(Phase phase);
    void ShowTossResult();
    void SaveToss() const;

    void OnCall(int face);  // 0 heads, 1 tails
    void OnChoose(int bats);
    void OnNext();

    Handle<GameObject> m_TossCallScreen;
    Handle<GameObject> m_TossWinSelectionScreen;
    Handle<GameObject> m_BarResult;
    Handle<Text>       m_ResultText;
    Handle<GameObject> m_NextButton;

    Phase               m_Phase          = Phase::Walking;
    Defines::TossResult m_TossResult     = Defines::TossResult::kNone;
    bool                m_IsHeadsCalled  = false;
    bool                m_IsScenePlaying = false;
};
