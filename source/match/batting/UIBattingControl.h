#pragma once

#include "core/defines/PlayDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <vector>

class Image;
class SwipeArea;
class UiRect;

// What the batting player sees to play with: first for the shot, then for the runs.
class UIBattingControl : public Component
{
    REFLECTED(UIBattingControl);

public:
    enum class Stage { None, Shot, Running };
    void  Show(Stage stage);
    Stage GetStage() const { return m_Stage; }

    void ShowChoice(Defines::ShotType shot, Defines::ProShotType foot);
    void ShowRunning(bool canRun, bool canCancel, bool canDive);

    // Degrees on the screen, 0 up and 90 right, once a swipe has ended.
    std::optional<float> TakeSwipe();

    void ShowZones(const GameDataReader::TimingMeter_ML& zones, const GameDataReader::TimingMeterMod_ML* modifier);
    void ShowTiming(float early);  // from -1, too late, to 1

    static bool GetUsesStick();  // the player's choice; else he swipes

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    void WatchSwipe();

    Handle<GameObject>          m_ShotButtons, m_RunButtons, m_Stick, m_MoveButtons, m_TimingMeter;
    std::vector<Handle<Image>>  m_Shots;  // Push, Stroke, Loft
    Handle<Image>               m_BackFoot;
    Handle<GameObject>          m_StartRun, m_CancelRun, m_Dive;
    Handle<SwipeArea>           m_Swipes;
    std::vector<Handle<UiRect>> m_Zones;  // of the meter, from early to late
    Handle<UiRect>              m_TimingBall;

    Stage                m_Stage = Stage::None;
    Vector2              m_SwipeWay{ 0, 0 };
    std::optional<float> m_Swipe;
};
