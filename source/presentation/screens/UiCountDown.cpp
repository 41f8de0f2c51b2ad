#include "presentation/screens/UiCountDown.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/scoreboard/CaptionView.h"
#include "presentation/scoreboard/Captions.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/SceneParts.h"

REFLECT(UiCountDown)
{
    FIELD(m_Countdown);
    FIELD(m_Player);
    FIELD(m_SkipButton);
    METHOD(Skip);
}

namespace
{
constexpr int CountDownSteps = 6;

Caption IntroduceForCountDown(const MatchInfo& match, int step)
{
    const int                  innings   = match.currentInningsIndex;
    const bool                 isBatting = step % 2 == 0;
    std::vector<PlayerDetails> side      = isBatting ? match.GetBattingEleven(innings) : match.GetFieldingEleven(innings);
    std::ranges::stable_sort(side, {}, &PlayerDetails::CaptainPriority);
    const auto place = static_cast<std::size_t>((step - 1) / 2);
    if (place >= side.size())
        return {};
    const int team = isBatting ? match.GetInnings().teamId_Batting : GetFieldingTeam(match, innings);
    return { .team     = team,
             .playerId = side[place].ID,
             .heading  = isBatting ? "Batting" : "Bowling",
             .lines    = { { Utf8::ToUpper(side[place].Name), GetTeamTitle(team) } } };
}
}

void UiCountDown::startCountDown(Resume done)
{
    m_Done       = done;
    m_HasCounted = true;
    GetGameObject().SetActive(true);
    GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ForFillUpCams);  // also hides the pause button
    StartRoutine(Run());
}

// An opponent who has skipped his count-down can pause already, and the pause screen lies below this.
void UiCountDown::OnFrame()
{
    if (GamePlayUIController::Instance()->GetIsScreenOpen())
        Skip();
}

Routine UiCountDown::Run()
{
    for (int step = 0; step <= CountDownSteps; ++step)
    {
        OnShowNum(step);
        co_await RealSeconds(1);
    }
    OnShowNum(GameOn);
    co_await RealSeconds(1);
    OnShowNum(End);
}

void UiCountDown::OnShowNum(int num)
{
    for (const SoundEventID call : { SoundEventID::SFX_Areyouready, SoundEventID::SFX_Gameon })
        SoundManager::Instance().StopSound(call);
    SetShown(m_SkipButton, num != 0);
    if (num <= End)
    {
        GetGameObject().SetActive(false);
        GamePlayController::Instance()->GetVisibility().Restore(*this);
        return m_Done();
    }
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    if (CaptionView* player = m_Player.Get())
        player->Show(num > 0 && match ? IntroduceForCountDown(*match, num) : Caption{});
    if (num <= 0)
        SoundManager::Instance().PlayGameSFX(num == GameOn ? SoundEventID::SFX_Gameon : SoundEventID::SFX_Areyouready);
    SetWords(m_Countdown, num == GameOn ? "GAME ON!" : num == 0 ? "ARE YOU READY?" : std::to_string(CountDownSteps + 1 - num));
}
