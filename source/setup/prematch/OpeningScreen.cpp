/*
 * Holds a match at one of its stages with a screen of the two teams and a view of the ground.
 * OnInitialize registers for the stage; when it is reached and the screen is due, the callback
 * that continues the match is kept and the screen opens. Finish closes it and calls that callback
 * once. What OnShow hides, creates or listens to is undone in OnHide.
 */
#include "setup/prematch/OpeningScreen.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/ManagerTypes.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "user/manager/GameManager.h"

REFLECT(OpeningScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_UserSign);
    FIELD(m_OpponentSign);
    FIELD(m_GroundName);
    METHOD(Finish);
}

namespace
{
// Looks slowly along the ground, and back. It begins at full speed, since online some screens only stand for seconds.
GameObject& MakeGroundView()
{
    // The second angle goes from 8 to 32 degrees, 24 degrees in 24 seconds, so about one degree a
    // second on average and 48 seconds there and back.
    constexpr float FieldOfViewDegrees = 46, SecondsAcross = 24;

    GameObject& view = GameObject::Create("GroundView");
    // Set before the tween starts, since the tween is given only its end and turns from the
    // current rotation.
    view.GetTransform().SetPose({ -22, 13, -56 }, FromEulerDegrees({ 3, 8, 0 }));
    Tweens::Get().Start({ view.GetTransform(),
                          &Transform::GetLocalRotation,
                          &Transform::SetLocalRotation,
                          FromEulerDegrees({ 3, 32, 0 }),
                          SecondsAcross,
                          { .ease = Ease::OutSine, .loops = -1, .loop = TweenOptions::Loop::BackAndForth } });
    view.Add<VirtualCamera>().SetFieldOfView(FieldOfViewDegrees);
    return view;
}
}

void OpeningScreen::OnInitialize()
{
    GamePlayController* play = GamePlayController::Instance();
    // Outside a match there are no stages to wait for.
    if (!play)
        return;
    play->GetStages().Add(GetStage(), *this, [this](Resume resume) {
        // The stage waits for its callback, so a screen that isn't due must pass it on at once.
        if (!GetIsDue())
            return resume();
        // Kept before the screen opens, because Finish does nothing without it.
        m_Resume = resume;
        GamePlayUIController::Instance()->Open(GetType().GetName());
    });
}

void OpeningScreen::OnShow()
{
    const GameManager& game = *GameManager::Instance();
    Orvel::HardwareBackButtonController::AddListener(*this);
    if (GamePlayController* play = GamePlayController::Instance())
    {
        play->SetGamePaused(false, true);
        // The models aren't dressed before the first ball, so they are hidden. The toss has its own scene with its own models.
        play->GetVisibility().Hide(*this, GetStage() == Stage::Toss ? Sight::ForFillUpCams : Sight::ForCutScenes);
    }
    // Made anew on each show; OnHide destroys it.
    m_GroundView = &MakeGroundView();
    m_UserSign.Get()->Show(game.GetMatchEntry().userTeam);
    m_OpponentSign.Get()->Show(game.GetMatchEntry().opponentTeam);
    if (const MatchSettings* match = game.GetMatchSettings())
        SetWords(m_GroundName, game.getStadiumName(static_cast<StadiumTags>(match->stadium)));
}

void OpeningScreen::OnHide()
{
    Orvel::HardwareBackButtonController::RemoveListener(*this);
    // The controller or the view may already be gone when the screen is hidden, so each is tested
    // on its own.
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
    if (GameObject* view = m_GroundView.Get())
        view->Destroy();
}

void OpeningScreen::Finish()
{
    // Emptied as it is read, so a second press finds nothing and can't continue the match twice.
    const std::optional<Resume> resume = std::exchange(m_Resume, std::nullopt);
    if (!resume)
        return;
    // Hidden before the match continues, so that a screen opened by the callback isn't the one
    // that gets hidden.
    GamePlayUIController::Instance()->HideCurrentState();
    (*resume)();
}

void OpeningScreen::OnClickBack()
{
    // Finish is the only way on: closing the screen here would leave the stage waiting for its
    // callback.
    Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}
