#include "presentation/screens/UiCountDown.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/cast/MatchTeams.h"
#include "match/cast/PosedPlayer.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/scoreboard/CaptionView.h"
#include "presentation/scoreboard/Captions.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/ModelPicture.h"
#include "ui/SceneParts.h"

REFLECT(UiCountDown)
{
    FIELD(m_Countdown);
    FIELD(m_Player);
    FIELD(m_SkipButton);
    FIELD(m_Poses);
    METHOD(Skip);
}

namespace
{
constexpr int CountDownSteps = 6;

// Odd steps belong to the bowling side.
bool GetIsBatsmansStep(int step)
{
    return step % 2 == 0;
}

int GetTeamOfStep(const MatchInfo& match, int step)
{
    return GetIsBatsmansStep(step) ? match.GetInnings().teamId_Batting : GetFieldingTeam(match, match.currentInningsIndex);
}

std::optional<PlayerDetails> FindLeader(const MatchInfo& match, int step)
{
    const int                  innings = match.currentInningsIndex;
    std::vector<PlayerDetails> side =
        GetIsBatsmansStep(step) ? match.GetBattingEleven(innings) : match.GetFieldingEleven(innings);
    std::ranges::stable_sort(side, {}, &PlayerDetails::CaptainPriority);
    const auto place = static_cast<std::size_t>((step - 1) / 2);
    return place < side.size() ? std::optional(side[place]) : std::nullopt;
}

Caption IntroduceForCountDown(const MatchInfo& match, int step)
{
    const std::optional<PlayerDetails> leader = FindLeader(match, step);
    if (!leader)
        return {};
    const int team = GetTeamOfStep(match, step);
    return { .team     = team,
             .playerId = leader->ID,
             .heading  = GetIsBatsmansStep(step) ? "Batting" : "Bowling",
             .lines    = { { Utf8::ToUpper(leader->Name), GetTeamTitle(team) } } };
}
}

void UiCountDown::startCountDown(Resume done)
{
    m_Done       = done;
    m_HasCounted = true;
    GetGameObject().SetActive(true);
    GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ForFillUpCams);  // also hides the pause button
    PoseFor(1);
    PoseFor(2);
    StartRoutine(Run());
}

// Each picture is ready when its step comes.
void UiCountDown::PoseFor(int step)
{
    const MatchInfo*                   match  = GamePlayController::Instance()->GetMatchInfo();
    const std::optional<PlayerDetails> leader = match ? FindLeader(*match, step) : std::nullopt;
    const std::optional<TeamInfo>      team   = match ? FindTeam(GetTeamOfStep(*match, step)) : std::nullopt;
    if (leader && team)
        PosePlayer(*m_Poses[static_cast<std::size_t>(step % 2)].Get(),
                   GetIsBatsmansStep(step) ? "UI/Pictures/ReadyBatsman" : "UI/Pictures/ReadyBowler", *leader, *team,
                   GetIsInWhites());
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
    for (int pose = 0; pose < std::ssize(m_Poses); ++pose)
        m_Poses[static_cast<std::size_t>(pose)].Get()->GetComponent<OpacityGroup>()->SetAlpha(num > 0 && num % 2 == pose ? 1
                                                                                                                         : 0);
    if (num <= End)
    {
        for (const Handle<ModelPicture>& pose : m_Poses)
        {
            pose.Get()->GetGameObject().SetActive(false);
            pose.Get()->SetModels("");  // or the last pictures would stay in memory for the whole match
        }
        GetGameObject().SetActive(false);
        GamePlayController::Instance()->GetVisibility().Restore(*this);
        return m_Done();
    }
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    if (CaptionView* player = m_Player.Get())
        player->Show(num > 0 && match ? IntroduceForCountDown(*match, num) : Caption{});
    if (num > 1 && num < CountDownSteps)
        PoseFor(num + 1);
    if (num <= 0)
        SoundManager::Instance().PlayGameSFX(num == GameOn ? SoundEventID::SFX_Gameon : SoundEventID::SFX_Areyouready);
    SetWords(m_Countdown, num == GameOn ? "GAME ON!" : num == 0 ? "ARE YOU READY?" : std::to_string(CountDownSteps + 1 - num));
}
