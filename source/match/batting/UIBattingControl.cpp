#include "match/batting/UIBattingControl.h"

#include "data/tables/DifficultyTables.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "ui/widgets/SwipeArea.h"

#include <array>
#include <cmath>

REFLECT(UIBattingControl)
{
    FIELD(m_ShotButtons);
    FIELD(m_RunButtons);
    FIELD(m_Stick);
    FIELD(m_MoveButtons);
    FIELD(m_TimingMeter);
    FIELD(m_Shots);
    FIELD(m_BackFoot);
    FIELD(m_StartRun);
    FIELD(m_CancelRun);
    FIELD(m_Dive);
    FIELD(m_Swipes);
    FIELD(m_Zones);
    FIELD(m_TimingBall);
}

namespace
{
void SetActive(const Handle<GameObject>& part, bool isActive)
{
    if (GameObject* object = part.Get())
        object->SetActive(isActive);
}

void SetChosen(const Handle<Image>& button, bool isChosen, float size, float chosenSize)
{
    Image* image = button.Get();
    if (!image)
        return;
    image->SetLook(isChosen ? "RoundGreen" : "RoundGlass");
    UiRect::Of(image->GetGameObject()).SetSize(Vector2(isChosen ? chosenSize : size));
}
}

bool UIBattingControl::GetUsesStick()
{
    constexpr int Swipe = 3;
    return Preferences::Get().GetInt("GameControlls", Swipe) == 0;
}

void UIBattingControl::Show(Stage stage)
{
    m_Stage = stage;
    m_Swipe.reset();
    m_SwipeWay = { 0, 0 };
    GetGameObject().SetActive(stage != Stage::None);
    SetActive(m_ShotButtons, stage == Stage::Shot);
    SetActive(m_MoveButtons, stage == Stage::Shot);
    SetActive(m_Stick, stage == Stage::Shot && GetUsesStick());
    SetActive(m_RunButtons, stage == Stage::Running);
    if (UiRect* ball = m_TimingBall.Get(); ball && stage == Stage::Shot)
        ball->GetGameObject().SetActive(false);

    // Arrow keys and sticks aim now.
    Ui::Get().focus.SetTakesKeys(stage == Stage::None);
}

void UIBattingControl::OnDisable()
{
    Ui::Get().focus.SetTakesKeys(true);
}

void UIBattingControl::ShowChoice(Defines::ShotType shot, Defines::ProShotType foot)
{
    for (std::size_t i = 0; i < m_Shots.size(); ++i)
        SetChosen(m_Shots[i], i == static_cast<std::size_t>(shot), 152, 184);
    SetChosen(m_BackFoot, foot == Defines::ProShotType::Backfoot, 104, 104);
}

void UIBattingControl::ShowRunning(bool canRun, bool canCancel, bool canDive)
{
    SetActive(m_StartRun, canRun);
    SetActive(m_CancelRun, canCancel);
    SetActive(m_Dive, canDive);
}

void UIBattingControl::OnFrame()
{
    WatchSwipe();
}

// The finger is gone when the swipe counts, and its way with it.
void UIBattingControl::WatchSwipe()
{
    constexpr float  Shortest = 30;
    const SwipeArea* area     = m_Swipes.Get();
    if (!area)
        return;
    if (area->GetIsHeld())
    {
        m_SwipeWay = area->GetWay();
        return;
    }
    if (glm::length(m_SwipeWay) > Shortest)
        m_Swipe = std::atan2(m_SwipeWay.x, m_SwipeWay.y) * DegreesPerRadian;
    m_SwipeWay = { 0, 0 };
}

std::optional<float> UIBattingControl::TakeSwipe()
{
    WatchSwipe();
    return std::exchange(m_Swipe, std::nullopt);
}

void UIBattingControl::ShowZones(const GameDataReader::TimingMeter_ML& zones, const GameDataReader::TimingMeterMod_ML* modifier)
{
    const GameDataReader::TimingMeterMod_ML  none;
    const GameDataReader::TimingMeterMod_ML& mod = modifier ? *modifier : none;
    const std::array<float, 3> inner{ zones.EarlyPerfect * (1 + mod.EarlyPerfect), zones.Perfect * (1 + mod.Perfect),
                                      zones.LatePerfect * (1 + mod.LatePerfect) };
    const float                outer = (100 - inner[0] - inner[1] - inner[2]) / 2;
    const std::array<float, 5> shares{ outer, inner[0], inner[1], inner[2], outer };
    for (std::size_t i = 0; i < shares.size() && i < m_Zones.size(); ++i)
        if (UiRect* zone = m_Zones[i].Get())
            zone->SetGrow(std::max(0.0f, shares[i]));
}

void UIBattingControl::ShowTiming(float early)
{
    UiRect* ball  = m_TimingBall.Get();
    UiRect* meter = ball ? ball->GetParent() : nullptr;
    if (!meter)
        return;
    ball->GetGameObject().SetActive(true);
    ball->SetPosition({ -std::clamp(early, -1.0f, 1.0f) * meter->GetSize().x / 2, ball->GetPosition().y });
}
