#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Icon;
class Image;
class Text;
class UiRect;
enum class UmpireSignal;
struct BallOutcome;

// Small panels that are shown during a ball. Each listens to MatchEvents, and shows its child object.

// Shows how far both batsmen have run, on a pitch seen from the side.
class RBWController : public Component
{
    REFLECTED(RBWController);

public:
    void ShowRBWView(bool status);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void PlaceRunner(const Handle<Image>& bar, const Handle<UiRect>& marker, float part, float direction) const;

    Handle<GameObject> LeftSidePanel;
    Handle<Image>      LeftSideStrikerImage;
    Handle<Image>      LeftSideNonStrikerImage;
    Handle<UiRect>     striker;
    Handle<UiRect>     nonStriker;
    Handle<Text>       m_RunsText;
    Handle<Text>       m_RunsCaption;
    float              runningWidth = 240;  // for a whole run
};

// Counts up the distance of a six during its replay.
class SixDistanceCounter : public Component
{
    REFLECTED(SixDistanceCounter);

public:
    void UpdateSixDistanceIncrementally(int metres);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnBallPlayed();

    Handle<GameObject> m_SixDistanceBar;
    Handle<Text>       m_SixDistance;
    int                m_Metres  = 0;  // 0: no count
    float              m_Counted = 0;
};

// Shows the name of the umpire's signal.
class UI_UmpireSIgnal : public Component
{
    REFLECTED(UI_UmpireSIgnal);

public:
    void SetVisiblity(bool flag);

    // Why the batsman is out. Stored, because a review's replay overwrites the state of the batsmen.
    std::string_view GetReasonOut() const { return m_ReasonOut; }

protected:
    void OnCreate() override;

private:
    void OnBallBegun();
    void OnBallDead(const BallOutcome& ball);
    void OnSignal(UmpireSignal signal);
    void ShowWicket();
    void Show(UmpireSignal signal);
    void Hide() { SetVisiblity(false); }

    Handle<GameObject> m_ImageBase;
    Handle<Icon>       m_ImageSignal;
    Handle<Text>       m_SignalName;
    Handle<GameObject> m_Words;
    Handle<Text>       m_WayOut;
    Handle<Text>       m_Reason;

    std::string_view m_ReasonOut;
    bool             m_IsWicketShown = false;
};

// Lets the batting player switch between a slower and a faster ball.
class PrecisionMeter : public Component
{
    REFLECTED(PrecisionMeter);

public:
    void SetPrecisionMeter(bool enablePrecisionMeter);
    void TogglePrecisionMeter();

protected:
    void OnStart() override { SetPrecisionMeter(true); }
    void OnFrame() override;

private:
    Handle<GameObject> m_Switch;
    Handle<Text>       ModeToSwitch;
    bool               m_IsOn = true;
};
