#include "presentation/screens/UIInGameScreens.h"

#include "core/defines/MatchSettings.h"
#include "core/logging/LoggerUtil.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/app/Application.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/scoreboard/SlidingInGameInfoPanel.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/InGameState.h"
#include "presentation/screens/RevivePopup.h"
#include "presentation/screens/UIPauseInterruptPopup.h"
#include "presentation/screens/UIPauseScreen.h"
#include "ui/ModelPicture.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UIInGameScreens)
{
    FIELD(m_inGameMainPanel);
    FIELD(m_PauseButton);
    FIELD(m_Shade);
    FIELD(slidingInGameInfoPanel);
    FIELD(singlePlayerBuffPanel);
    FIELD(m_BuffsImages);
    FIELD(singlePlayerArrowImageOut);
    FIELD(singlePlayerArrowImageIn);
    FIELD(singlePlayerBuffpanelClosedXValue);
    METHOD(OnPause);
    METHOD(OnClickOnOffBuff);
}

namespace
{
constexpr float SlideSeconds = 0.35f, TuckAwaySeconds = 0.5f;
constexpr Color InUse{ 0.11f, 0.373f, 0.651f, 1 };
constexpr Color NotInUse{ 1, 1, 1, 0.08f };

// Other matches don't use the kit bag.
bool GetIsGearShown(const GameManager& game)
{
    using Defines::GameMode;
    return game.GetMatchType() == Defines::MatchType::NORMAL &&
           (game.GetGameMode() == GameMode::QUICK_MATCH || game.GetGameMode() == GameMode::SUPER_OVER);
}
}

void UIInGameScreens::OnStart()
{
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
    {
        screens->OnInGameMainPanelEnable.Add(this, &UIInGameScreens::OnInGameMainPanelEnableCall);
        screens->ShowInGameInfo.Add(this, &UIInGameScreens::OnShowInGameInfo);
    }
    if (const GamePlayController* play = GamePlayController::Instance();
        play && m_PauseButton && m_Shade && singlePlayerBuffPanel)
    {
        play->GetVisibility().Attach(Sight::ScoreBar, *m_Shade.Get());
        play->GetVisibility().Attach(Sight::PauseButton, *m_PauseButton.Get());
        play->GetVisibility().Attach(Sight::Panels, singlePlayerBuffPanel.Get()->GetGameObject());
    }
    MatchEvents::Get().onDeliveryChosen.Add(this, &UIInGameScreens::TuckGearAway);
    MatchEvents::Get().onInningsRestart.Add(*this, [this](const MatchInfo&) {
        if (std::exchange(m_IsGearTuckedAway, false) && !m_IsBuffPanelOpen)
            SlideGear(TuckAwaySeconds);
    });
    MatchEvents::Get().onShotDiscovered.Add(*this, [this] { OnShowInGameInfo("New shot discovered"); });
    Application::Get().onFocusChanged.Add(this, &UIInGameScreens::OnFocusChanged);
}

void UIInGameScreens::OnDestroy()
{
    Application::Get().onFocusChanged.RemoveAll(this);
}

void UIInGameScreens::OnInGameMainPanelEnableCall(bool show)
{
    SetShown(m_inGameMainPanel, show);
    const auto* screen = dynamic_cast<const Component*>(GamePlayUIController::Instance()->CurrentState());
    LoggerUtil::Log(fmt::format("Panels of play: {}, screen {}", show, screen ? screen->GetGameObject().GetName() : "none"));
}

void UIInGameScreens::OnPause()
{
    GamePlayUIController*     screens = GamePlayUIController::Instance();
    const GamePlayController* play    = GamePlayController::Instance();
    if (screens && screens->CheckIsCurrentState<InGameState>() && (!play || play->GetMode().AskForPause()))
        screens->SwitchScreen<UIPauseScreen>();
}

bool UIInGameScreens::GetCanPause() const
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && !play->GetIsReplay() && m_PauseButton && m_PauseButton.Get()->GetIsActive() &&
           !ResuableUIContainer::GetIsShown<RevivePopup>();
}

// Online too: without a gamepad there is no other key for the pause button, and the same limit applies.
void UIInGameScreens::OnBackKey()
{
    const GamePlayController*  play   = GamePlayController::Instance();
    const CutScenesController* scenes = CutScenesController::Instance();
    if (GetCanPause())
        OnPause();
    else if ((play && (play->GetIsReplay() || !play->GetMode().GetFeatures().hasPause)) ||
             (scenes && scenes->CurrentCutSceneID() != CutSceneID::kNone))
        MatchScreen::RefuseBack();
}

// Pauses when the window loses the focus, for example because of a telephone call. A cut scene waits by itself, and goes on
// without a tap; the umpires' signals don't, not even the one for a time-out.
void UIInGameScreens::OnFocusChanged(bool hasFocus)
{
    const GameManager*         game    = GameManager::Instance();
    const GamePlayController*  play    = GamePlayController::Instance();
    GamePlayUIController*      screens = GamePlayUIController::Instance();
    const CutScenesController* scenes  = CutScenesController::Instance();  // notices the loss first
    if (hasFocus || !game || !game->IsSinglePlayer() || game->GetMatchTerms().isHighlightMatch || !screens ||
        !screens->CheckIsCurrentState<InGameState>() || ResuableUIContainer::GetIsShown<RevivePopup>() ||
        (scenes && scenes->GetIsInterrupted()) || (play && !play->GetMode().GetFeatures().hasPause))
        return;
    if (GetCanPause())
        OnPause();
    else
        screens->SwitchScreen<UIPauseInterruptPopup>();
}

void UIInGameScreens::OnShowInGameInfo(const std::string& msg)
{
    const GamePlayController* play = GamePlayController::Instance();
    const GameManager*        game = GameManager::Instance();
    if (slidingInGameInfoPanel && play && !play->GetIsReplay() && play->GetMode().GetFeatures().hasCaptions && game &&
        game->IsSinglePlayer() && !GuidedTour::isFTUEPlaying())
        slidingInGameInfoPanel.Get()->UpdateView(msg);
}

void UIInGameScreens::UpdateBuffImage()
{
    const GameManager*   game     = GameManager::Instance();
    const MatchSettings* chosen   = game && GetIsGearShown(*game) ? game->GetMatchSettings() : nullptr;
    const MatchSettings  settings = chosen ? *chosen : MatchSettings();
    const KitBagItems    items[]{ settings.SelectedBat, settings.SelectedBall, settings.SelectedGlove, settings.SelectedShoe };

    for (std::size_t i = 0; i < std::min(m_BuffsImages.size(), std::size(items)); ++i)
    {
        Image*                slot = m_BuffsImages[i].Get();
        const KitBagItemData* item = GameDataReader::Instance().GetKitBagItem(items[i]);
        if (!slot)
            continue;
        slot->SetColor(item ? InUse : NotInUse);
        slot->GetGameObject().FindBelow("Sign")->SetActive(!item);
        GameObject& picture = *slot->GetGameObject().FindBelow("Picture");
        picture.SetActive(false);
        if (!item)
            continue;
        picture.Get<ModelPicture>()->SetModels("UI/Pictures/Goods/" + item->itemTexture);
        picture.SetActive(true);
        slot->GetGameObject().SetAsLastSibling();  // together, behind the empty slots
    }
    if (UiRect* panel = singlePlayerBuffPanel.Get())
        panel->GetGameObject().SetActive(
            std::ranges::any_of(items, [](KitBagItems item) { return item != KitBagItems::None; }));
}

// Slides the gear away once. The player has seen it, and can slide it in again.
void UIInGameScreens::TuckGearAway()
{
    if (!std::exchange(m_IsGearTuckedAway, true) && m_IsBuffPanelOpen)
        SlideGear(TuckAwaySeconds);
}

void UIInGameScreens::OnClickOnOffBuff()
{
    SlideGear(SlideSeconds);
}

void UIInGameScreens::SlideGear(float seconds)
{
    UiRect* panel = singlePlayerBuffPanel.Get();
    if (!panel)
        return;
    Tweens::Get().Finish(std::exchange(m_BuffSlide, TweenId::None));
    const float way   = m_IsBuffPanelOpen ? singlePlayerBuffpanelClosedXValue : -singlePlayerBuffpanelClosedXValue;
    m_IsBuffPanelOpen = !m_IsBuffPanelOpen;
    SetShown(singlePlayerArrowImageIn, m_IsBuffPanelOpen);
    SetShown(singlePlayerArrowImageOut, !m_IsBuffPanelOpen);
    m_BuffSlide =
        Tweens::Get().Start([panel] { return panel->GetPosition().x; }, panel->GetPosition().x + way, seconds,
                            [panel](float x) { panel->SetPosition({ x, panel->GetPosition().y }); }, { .target = panel });
}
