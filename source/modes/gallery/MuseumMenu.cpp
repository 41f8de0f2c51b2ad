#include "modes/gallery/MuseumMenu.h"

#include "core/sound/SoundManager.h"
#include "engine/animation/CameraBrain.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Language.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Utf8.h"
#include "modes/gallery/FPSController.h"
#include "modes/gallery/GalleryReports.h"
#include "modes/gallery/MuseumItems.h"
#include "modes/gallery/Showcase.h"
#include "ui/SceneParts.h"
#include "ui/animation/Entrance.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/FTUEInstructionPanel.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

REFLECT(MuseumMenu)
{
    Base<Orvel::UI::State>();
    FIELD(m_Items);
    FIELD(m_Sticks);
    FIELD(m_Amount);
    FIELD(m_InteractButton);
    FIELD(m_InfoPanel);
    FIELD(m_TitleText);
    FIELD(m_DescText);
    FIELD(m_ClaimArea);
    FIELD(m_ClaimBtn);
    FIELD(m_ReqCoinsText);
    FIELD(m_ClaimText);
    FIELD(m_InsuffCoinText);
    FIELD(m_ViewBtn);
    FIELD(m_FocusView);
    FIELD(m_FocusCamera);
    FIELD(m_FtuePanel);
    FIELD(m_FtueInstructionPanel);
    FIELD(m_FtueHandPointer);
    FIELD(m_FtueArrowPointers);
    METHOD(OnInteract);
    METHOD(OnClaim);
    METHOD(OnView);
    METHOD(OnLeaveFocus);
    METHOD(OnNextHint);
}

namespace
{
using Orvel::UI::PopupBuilder;

constexpr float SecondsPerLetter = 0.03f;
constexpr int   ClaimStep        = 3;
constexpr int   LastStep         = 5;

struct TourStep
{
    const char*           hint;
    FTUEInstructionAnchor anchor;
};
constexpr TourStep TourSteps[]{
    { "FTUE_ElvaneGallery_Museum_Move_Joystick", FTUEInstructionAnchor::BottomRight },
    { "FTUE_ElvaneGallery_Museum_Direction_Joystick", FTUEInstructionAnchor::BottomLeft },
    { "FTUE_ElvaneGallery_Museum_InteractButton", FTUEInstructionAnchor::BottomRight },
    { "FTUE_ElvaneGallery_Museum_Claim", FTUEInstructionAnchor::BottomLeft },
    { "FTUE_ElvaneGallery_Museum_View", FTUEInstructionAnchor::BottomLeft },
    { "FTUE_ElvaneGallery_Museum_Complete", FTUEInstructionAnchor::BottomRight },
};

// A part comes with its Entrance, and goes faster than that.
void Fade(const Handle<GameObject>& part, bool isShown)
{
    constexpr float SecondsOut = 0.3f;

    GameObject&   object   = *part.Get();
    Entrance&     entrance = *object.Get<Entrance>();
    OpacityGroup& opacity  = *object.Get<OpacityGroup>();
    if (isShown == (object.GetIsActive() && entrance.GetIsEnabled()))
        return;
    Tweens::Get().StopGroup(&object);
    entrance.SetEnabled(isShown);
    opacity.SetTakesInput(isShown);
    if (isShown)
        return object.SetActive(true);
    const auto hide = [&object] { object.SetActive(false); };
    Tweens::Get().Start(
        { opacity, &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, 0.0f, SecondsOut, { .group = &object, .onEnd = hide } });
}

void MarkTourAsSeen()
{
    GameManager::Instance()->GetUserProfile().currentFTUEState = FTUEState::ElvaneGallery_Complete;
    GameManager::Instance()->SaveUserProfileData();
}

const ModeEntry s_Gallery({ .card = "ElvaneCorner", .open = [](Orvel::UI::StateMachine&) {
                               GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MUSEUM);
                           } });
}

void MuseumMenu::OnInitialize()
{
    Input::Get().BindAxis("LookAcross", { Key::Left, Key::Right, PadAxis::RightX });
    Input::Get().BindAxis("LookUp", { Key::Down, Key::Up, PadAxis::RightY });
}

void MuseumMenu::ShowCoins()
{
    SetWords(m_Amount, FormatAmount(GameManager::Instance()->GetUserWallet().Get(Wallet::VQTCoins)));
}

void MuseumMenu::OnShow()
{
    ShowCoins();
    SoundManager::Instance().PlayGalleryMusic();
    SwitchTo(View::Walking);
    SetShown(m_FtuePanel, false);
    ReportGalleryEntered();
}

void MuseumMenu::SwitchTo(View view)
{
    m_View = view;
    SetShown(m_Sticks, view == View::Walking);
    Fade(m_InfoPanel, view == View::Reading);
    SetShown(m_FocusView, view == View::Focus);
    Fade(m_InteractButton, false);
    m_FocusCamera.Get()->GetGameObject().SetActive(view == View::Focus);
    if (m_Showcase)
        m_Showcase.Get()->SetIsTurning(view == View::Focus);

    FPSController& visitor = m_Items.Get()->GetVisitor();
    visitor.SetCanMove(view == View::Walking);
    visitor.SetCameraOnShowPopup(view == View::Walking, m_Showcase && m_Showcase.Get()->GetLooksUp());
}

void MuseumMenu::OnUpdate()
{
    if (m_FtueState == -1)
        CheckFTUE();
    else if (m_IsWelcoming && !PopupBuilder::IsPopupShown())
        BeginTour();
    // On the tour the visitor can't walk freely: he could reach an exhibit that he can't pay, and couldn't leave before the end
    // of the tour.
    const bool walks = m_View == View::Walking && !PopupBuilder::IsPopupShown() && !GuidedTour::isFTUEPlaying();
    m_Items.Get()->GetVisitor().SetCanMove(walks);
    Ui::Get().focus.SetTakesKeys(true, !walks);  // the arrows are needed for walking
    if (m_View == View::Walking)
    {
        m_Showcase = m_Items.Get()->FindNearest();
        Fade(m_InteractButton, static_cast<bool>(m_Showcase));
    }
    else if (m_View == View::Reading)
        WriteDescription(Clock::Get().GetFrameSeconds());
}

void MuseumMenu::OnDispose()
{
    Ui::Get().focus.SetTakesKeys(true);
}

void MuseumMenu::OnInteract()
{
    if (!m_Showcase)
        return;
    m_Items.Get()->GetVisitor().WalkTo(m_Showcase.Get()->GetObservationPoint());
    SwitchTo(View::Reading);
    ShowItem();
    const MuseumClickableShowcase& showcase = *m_Showcase.Get();
    ReportExhibitSeen(m_Items.Get()->GetPlace(showcase), showcase.GetMuseumItem(), showcase.GetIsLocked());
    UpdateFTUEState(showcase.GetIsLocked() ? ClaimStep : ClaimStep + 1);
}

void MuseumMenu::ShowItem()
{
    ShowCoins();
    const MuseumClickableShowcase& showcase = *m_Showcase.Get();
    const MuseumItem&              item     = showcase.GetMuseumItem();
    const bool                     canBuy   = m_Items.Get()->GetCanBuy(showcase);
    SetWords(m_TitleText, item.title);
    // If the description was already read, it appears at once, not letter by letter.
    m_WrittenSeconds = std::exchange(m_LastItem, item.title) == item.title ? static_cast<float>(item.description.size()) : 0;
    WriteDescription(0);

    SetShown(m_ClaimArea, showcase.GetIsLocked());
    m_ClaimBtn.Get()->SetIsInteractable(canBuy);
    SetShown(m_ClaimText, canBuy);
    SetShown(m_InsuffCoinText, !canBuy);
    SetWords(m_ReqCoinsText, std::to_string(item.price));
    SetShown(m_ViewBtn, !showcase.GetIsLocked());
}

// Letters that aren't written yet are transparent, so that the lines don't move.
void MuseumMenu::WriteDescription(float seconds)
{
    m_WrittenSeconds += seconds;
    const std::string text    = Language::Get().TranslateWords(m_Showcase.Get()->GetMuseumItem().description);
    const std::size_t written = Utf8::FindByte(text, static_cast<std::size_t>(m_WrittenSeconds / SecondsPerLetter));
    SetWords(m_DescText, text.substr(0, written) + "<color=#00000000>" + text.substr(written) + "</color>");
}

void MuseumMenu::OnClaim()
{
    if (!m_Items.Get()->BuyItem(*m_Showcase.Get()))
        return;
    ReportExhibitClaimed(m_Items.Get()->GetPlace(*m_Showcase.Get()), m_Showcase.Get()->GetMuseumItem());
    ShowItem();
    UpdateFTUEState(ClaimStep + 1);
}

void MuseumMenu::OnView()
{
    constexpr float FieldOfViewDegrees = 40;

    Vector3 low(1000), high(-1000);
    for (const Drawable* part : m_Showcase.Get()->GetItem().GetAllBelow<Drawable>())
    {
        const Bounds bounds = part->GetBounds();
        low                 = glm::min(low, bounds.center - bounds.extents);
        high                = glm::max(high, bounds.center + bounds.extents);
    }
    const Vector3 middle = (low + high) / 2.0f, size = high - low;
    const float   largest  = std::max({ size.x, size.y, size.z });
    const float   distance = 0.5f * largest + largest / std::tan(glm::radians(FieldOfViewDegrees / 2));
    const Vector3 forward  = m_Showcase.Get()->GetObservationPoint().GetTransform().GetForward();

    SwitchTo(View::Focus);
    VirtualCamera& camera = *m_FocusCamera.Get();
    camera.SetFieldOfView(FieldOfViewDegrees);
    camera.SetFocus(distance + largest);
    camera.GetTransform().SetPosition(middle - forward * distance);
    camera.GetTransform().LookAt(middle);
    UpdateFTUEState(ClaimStep + 2);
}

void MuseumMenu::OnLeaveFocus()
{
    SwitchTo(View::Walking);
    ResetFTUE();
}

void MuseumMenu::OnClickBack()
{
    if (GuidedTour::isFTUEPlaying() || m_IsWelcoming)
        return Machine::Get().ShowToast("YOU CAN'T GO BACK AT THIS STAGE.");
    if (m_View == View::Focus)
        return OnLeaveFocus();
    if (m_View == View::Reading)
        return SwitchTo(View::Walking);
    PopupBuilder::Reset()
        .SetTitle("EXIT GALLERY")
        .SetDescription("DO YOU REALLY WANT TO EXIT GALLERY ?")
        .SetButton("YES", [] { GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU); })
        .SetButton("NO")
        .Show();
}

// On the first visit a tour leads to the first exhibit, which the player buys with the tokens that opened the gallery. Without
// enough tokens it would get stuck there, so it is left out. If it was cut short after the purchase, it begins again.
void MuseumMenu::CheckFTUE()
{
    m_FtueState                            = -2;
    const MuseumClickableShowcase* first   = m_Items.Get()->GetFirstShowcaseItem();
    UserProfile&                   profile = GameManager::Instance()->GetUserProfile();
    const bool wasCutShort = first && !first->GetIsLocked() && profile.currentFTUEState == FTUEState::ElvaneGallery_Museum;
    if (!first || (!m_Items.Get()->GetCanBuy(*first) && !wasCutShort))
        return;
    profile.currentFTUEState = FTUEState::ElvaneGallery_Museum;
    m_StepSeconds            = Clock::Get().GetRealSeconds();
    m_IsWelcoming            = true;
    PopupBuilder::Reset()
        .SetTitle("ELVANE'S GALLERY")
        .SetDescription(
            "Twelve things are left of a great career. Your tokens have opened the doors, and the first one can be yours.")
        .SetButton("OK")
        .Show();
}

// After the welcome, whether the player closed it with its button or the back key.
void MuseumMenu::BeginTour()
{
    m_IsWelcoming = false;
    GuidedTour::Begin(*this);
    SetShown(m_FtuePanel, true);
    UpdateFTUEState(0);
}

void MuseumMenu::UpdateFTUEState(int step)
{
    if (!GuidedTour::isFTUEPlaying() || step <= m_FtueState)
        return;
    m_FtueState          = step;
    const TourStep& tour = TourSteps[step];
    ReportStep(step);
    m_FtueInstructionPanel.Get()->UpdatePosition(tour.anchor);
    m_FtueInstructionPanel.Get()->UpdateText(tour.hint);
    for (int i = 0; i < std::ssize(m_FtueArrowPointers); ++i)
        SetShown(m_FtueArrowPointers[static_cast<std::size_t>(i)], i == step);
    GameObject* const buttons[]{ nullptr,         nullptr, m_InteractButton.Get(), &m_ClaimBtn.Get()->GetGameObject(),
                                 m_ViewBtn.Get(), nullptr };
    PointAt(buttons[step]);
    if (step == 2)
    {
        m_Items.Get()->GetVisitor().WalkTo(m_Items.Get()->GetFirstShowcaseItem()->GetObservationPoint());
        SetShown(m_FtuePanel, false);
    }
    // After this step only the back button is left, and the back key does the same.
    if (step == LastStep)
    {
        MarkTourAsSeen();
        GuidedTour::End();
    }
}

void MuseumMenu::PointAt(GameObject* button)
{
    SetShown(m_FtueHandPointer, button != nullptr);
    if (button)
        m_FtueHandPointer.Get()->SetParent(button, false);
}

void MuseumMenu::ReportStep(int step)
{
    constexpr int StepsBefore = 2;  // the reports count from 1, and the home screen has sent the first

    const double now = Clock::Get().GetRealSeconds();
    ReportTourStep(step + StepsBefore, now - std::exchange(m_StepSeconds, now));
}

void MuseumMenu::OnNextHint()
{
    PointerWatch::Get().OnMeaningChanged(*m_FtuePanel.Get()->Get<Button>());  // a double tap doesn't skip the next hint
    UpdateFTUEState(m_FtueState + 1);
}

void MuseumMenu::ResetFTUE()
{
    if (std::exchange(m_FtueState, -2) != LastStep)
        return;
    ReportStep(static_cast<int>(std::size(TourSteps)));
    PointAt(nullptr);
    SetShown(m_FtuePanel, false);
    m_FtueInstructionPanel.Get()->Reset();
}
