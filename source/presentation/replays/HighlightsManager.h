#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "presentation/replays/HighlightsData.h"

class MatchInfo;
class Text;
struct BallScored;
struct Settlement;

// During a match it collects the highlights, and saves them at the end. In a highlight match it shows saved ones instead of
// play.
class HighlightsManager : public Component
{
    REFLECTED(HighlightsManager);

public:
    // Loads the match scene to show them.
    static void RunHighlights(HighlightsData highlights);

    // True once, after highlights: the menu then opens their list.
    static bool TakeSwitchToHighlightsMenu() { return std::exchange(switchToHighlightsMenu, false); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnMatchBegun(const MatchInfo& match);
    void OnInningsRestart(const MatchInfo& match);
    void saveReplayData(const BallScored& ball);
    void OnMatchEnded(const Settlement& settlement);

    Routine StartHighlights();
    void    ShowCaption(const ReplayData& record, std::size_t index) const;
    void    OnHighlightsSkipClicked();
    void    Exit();

    static inline std::optional<HighlightsData> s_Chosen;  // the highlights to show in the match scene that is being loaded
    static inline bool                          switchToHighlightsMenu = false;

    Handle<GameObject> m_HighlightsPanel;
    Handle<Text>       m_ClipCount;
    Handle<Text>       m_Players;
    Handle<Text>       m_Situation;

    HighlightsData m_Highlights;
    RoutineId      m_Showing = RoutineId::None;
};
