/*
 * Runs the screen on which the player sets the field, from opening to confirming. Open copies the
 * match's field into an editor, and the screen counts as open for as long as that editor exists.
 * Each change goes through the editor and then ShowField, which moves the real fielders to match.
 * OK sends the edited field before closing; any other way through Close drops the edits. Close
 * also undoes what Open did to the fielders' scales, the view and the visibility.
 */
#include "match/fielding/FieldSettingScreen.h"

#include "core/events/Toasts.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/app/Application.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "match/fielding/FieldPlacesView.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FielderCursor.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchVisibility.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"

#include <fmt/format.h>

#include <cmath>

REFLECT(FieldSettingScreen)
{
    FIELD(m_Field);
    FIELD(m_FieldingCamera);
    FIELD(m_View);
    FIELD(m_Ground);
    FIELD(m_FirstControl);
    FIELD(m_ModeText);
    FIELD(m_TypeText);
    FIELD(m_AdviceText);
    FIELD(m_PlaceText);
    FIELD(m_OutsideText);
    FIELD(m_InformationText);
    FIELD(m_TimeText);
    FIELD(m_ManualMark);
    FIELD(m_Restrictions);
    FIELD(m_PowerPlay);
    FIELD(m_InfoImage);
    METHOD(OnClickLeftOfFieldingMode);
    METHOD(OnClickRightOfFieldingMode);
    METHOD(OnClickLeftOfFieldingType);
    METHOD(OnClickRightOfFieldingType);
    METHOD(OnManualFieldingClick);
    METHOD(OnOkButtonClick);
    METHOD(Close);
}

namespace
{
constexpr float ShownFielderScale = 6;

std::vector<FielderController*> GetShownFielders()
{
    return GamePlayController::Instance()->GetFieldingManager()->GetFielders();
}
}

void FieldSettingScreen::OnStart()
{
    m_Ground.Get()->onMoveAsked.Add(this, &FieldSettingScreen::MovePlayer);
    MatchEvents::Get().onActorsPlaced.Add(this, &FieldSettingScreen::Close);
    Application::Get().onFocusChanged.Add(this, &FieldSettingScreen::OnFocusChanged);
}

void FieldSettingScreen::OnDestroy()
{
    Application::Get().onFocusChanged.RemoveAll(this);
}

void FieldSettingScreen::Open()
{
    // A second call would discard the edits and enlarge the fielders again.
    if (GetIsOpen())
        return;
    const PresetFieldingArrangement& field = *m_Field.Get();
    m_Editor.emplace(field.GetTable(), field.GetField(), field.GetSituation());
    GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ForFieldSetting | Sight::ForFillUpCams);
    Orvel::HardwareBackButtonController::AddListener(*this);

    std::vector<std::string> names;
    for (const FielderController* fielder : GetShownFielders())
    {
        const std::string& name = fielder->GetFielderStats().name;
        // Keeps the last word. Without a space the search gives npos, and npos + 1 is 0, so the
        // whole name stays.
        names.push_back(name.substr(name.find_last_of(' ') + 1));
        // Kept in the order of GetShownFielders, by which Close gives them back.
        m_FielderScales.push_back(fielder->GetTransform().GetLocalScale());
        fielder->GetTransform().SetLocalScale(m_FielderScales.back() * ShownFielderScale);
    }
    SetShown(m_View, true);
    // Must come before Begin, which projects the places through this camera at once.
    FitCamera();
    DisplayInformation({});
    m_Ground.Get()->Begin(&*m_Editor, names);
    ShowField();
    Ui::Get().focus.SetTakesKeys(true);
    Ui::Get().focus.Set(m_FirstControl.Get());
}

void FieldSettingScreen::Close()
{
    if (!GetIsOpen())
        return;
    // The ground holds a pointer into m_Editor, so it has to let go before the editor is
    // destroyed.
    m_Ground.Get()->Begin(nullptr, {});
    m_Editor.reset();
    SetShown(m_View, false);
    Ui::Get().focus.Offer(nullptr);  // the time may be over while the player writes in the chat
    Orvel::HardwareBackButtonController::RemoveListener(*this);

    const std::vector<FielderController*> fielders = GetShownFielders();
    for (std::size_t i = 0; i < fielders.size(); ++i)
        fielders[i]->GetTransform().SetLocalScale(m_FielderScales[i]);
    m_FielderScales.clear();
    // ShowField has put the fielders at the view points of the edited field, so they must be
    // placed again for play.
    m_Field.Get()->PlaceFielders();
    GamePlayController::Instance()->GetVisibility().Restore(*this);
}

void FieldSettingScreen::ShowTimeLeft(std::string_view words)
{
    SetWords(m_TimeText, words);
}

void FieldSettingScreen::OnOkButtonClick()
{
    // Must come before Close, which destroys the editor and the field in it.
    GamePlayController::Instance()->GetCommands().Push(FieldCommand{ m_Editor->GetField() });
    Close();
}

// Online, play isn't paused then, and the player keeps what he has set so far.
void FieldSettingScreen::OnFocusChanged(bool hasFocus)
{
    if (!hasFocus && !FieldingManager::GetIsOnline())
        Close();
}

void FieldSettingScreen::OnBackEvent()
{
    Toasts::Raise("FIELD SETTING IS ACTIVE, CANNOT GO BACK TO PREVIOUS SCREEN", true);
}

void FieldSettingScreen::StepMode(int step)
{
    // An empty message also removes one that is still showing.
    DisplayInformation(m_Editor->StepMode(step));
    ShowField();
}

void FieldSettingScreen::StepType(int step)
{
    // Gives no message, so an earlier one stays until its time is up.
    m_Editor->StepType(step);
    ShowField();
}

void FieldSettingScreen::OnManualFieldingClick()
{
    m_Editor->ChooseManual();
    ShowField();
    FielderCursor& cursor = *m_Ground.Get()->GetCursor();
    // The ground view would activate the cursor only in its next frame, but the focus goes to it
    // now.
    cursor.GetGameObject().SetActive(true);
    Ui::Get().focus.Set(&cursor);
}

void FieldSettingScreen::MovePlayer(std::size_t fielder, FielderType place)
{
    // The field is shown again even if the move was refused, which also clears the selection.
    DisplayInformation(m_Editor->Move(fielder, place));
    ShowField();
}

void FieldSettingScreen::ShowField()
{
    const FieldSetting&                   field    = m_Editor->GetField();
    const std::vector<FielderController*> fielders = GetShownFielders();
    // The fielder at index i takes place i, the same pairing that Open uses for the names. The
    // shorter list sets the limit.
    for (std::size_t i = 0; i < std::min(fielders.size(), field.places.size()); ++i)
        fielders[i]->SetInitialParameters(m_Editor->GetViewPoint(field.places[i]), field.places[i]);
    // A selection is an index into the field as it was before the change.
    m_Ground.Get()->Deselect();

    SetWords(m_ModeText, GetModeName(field.mode));
    SetWords(m_TypeText, std::to_string(field.type + 1));
    SetShown(m_ManualMark, field.GetIsManual());
    SetShown(m_Restrictions, !m_Editor->GetSituation().isTest);
    SetShown(m_PowerPlay, m_Editor->GetSituation().phase == PowerPlay::First);
    SetWords(m_OutsideText,
             fmt::format("{} of {} outside the circle", m_Editor->GetOutsideCircle(), m_Editor->GetMostOutsideCircle()));
}

// Runs in every frame, because the ground view changes its selection and cursor without telling
// this screen.
void FieldSettingScreen::ShowAdvice()
{
    const FieldPlacesView& ground   = *m_Ground.Get();
    const bool             isManual = m_Editor->GetField().GetIsManual();
    SetWords(m_AdviceText, !isManual              ? "Place each fielder yourself"
                           : ground.GetSelected() ? "Now choose a free position"
                                                  : "Pick a fielder to move");
    // The rows are indexed by place number, so the cursor must be on an existing place.
    SetWords(m_PlaceText,
             isManual ? m_Field.Get()->GetTable().GetRows()[static_cast<std::size_t>(ground.GetCursorPlace())].id : "");
}

// On screens narrower than 16:9 the camera sees more at the sides, so that the ground stays beside the panel.
void FieldSettingScreen::FitCamera()
{
    constexpr float FieldOfViewDegrees = 63.1f, CanvasHeight = 1080;

    // Size on the screen follows the tangent of half the angle, so that is what is scaled. A
    // canvas 1440 units high gives 0.614 * 1440 / 1080 = 0.819, or about 78.6 degrees, and the
    // ground keeps its size in canvas units.
    const float half = std::tan(FieldOfViewDegrees / 2 * RadiansPerDegree) * Canvas::GetScreenUnits().y / CanvasHeight;
    m_FieldingCamera.Get()->SetFieldOfView(2 * std::atan(half) / RadiansPerDegree);
}

void FieldSettingScreen::DisplayInformation(std::string_view message)
{
    constexpr float ShownSeconds = 1.7f;

    // With no message the time is 0, and OnFrame then hides the image.
    m_InformationSeconds = message.empty() ? 0 : ShownSeconds;
    SetWords(m_InformationText, message);
}

void FieldSettingScreen::OnFrame()
{
    if (!GetIsOpen())
        return;
    // An opponent who pauses online must not cost the player what he has set so far.
    if (GamePlayController::Instance()->GetIsGamePaused())
        return FieldingManager::GetIsOnline() ? OnOkButtonClick() : Close();
    // Only reached while the editor exists: a pause has closed the screen and returned above, and
    // ShowAdvice reads the editor.
    FitCamera();
    ShowAdvice();
    // Counts unscaled time, so a slowed game doesn't keep the message up longer.
    m_InformationSeconds -= Clock::Get().GetUnscaledFrameSeconds();
    SetShown(m_InfoImage, m_InformationSeconds > 0);
}
