#include "presentation/scoreboard/ShowInfoOnGround.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(ShowInfoOnGround)
{
    FIELD(m_View);
    FIELD(m_Crest);
    FIELD(m_Band);
    FIELD(m_Strip);
    FIELD(m_HeaderText);
    FIELD(m_InfoText);
}

void ShowInfoOnGround::OnStart()
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetStages().Add(Stage::Arm, *this, [this](Resume done) { ShowScoreOnGround(done); });
    MatchEvents::Get().onOverEnded.Add(*this, [this](const MatchInfo&) { m_IsShownThisOver = false; });
}

void ShowInfoOnGround::ShowScoreOnGround(Resume done)
{
    constexpr float           SecondsShown = 2;
    const GamePlayController& play         = *GamePlayController::Instance();
    const GameManager*        game         = GameManager::Instance();
    const ModeFeatures        mode         = play.GetMode().GetFeatures();
    if (m_IsShownThisOver || !game || !play.GetMatchInfo() || !mode.hasScenes || !mode.hasCaptions)
        return done();
    const Defines::TossResult       toss      = game->GetMatchEntry().tossResult;
    const bool                      wasTossed = mode.hasToss && GetIsTossDecided(toss);
    const std::optional<GroundText> text =
        GetGroundText(*play.GetMatchInfo(), wasTossed ? std::optional(GetHasUserWonToss(toss)) : std::nullopt);
    if (!text)
        return done();

    m_IsShownThisOver = true;
    m_Done            = done;
    TakeColors(text->team);
    m_Crest.Get()->GetGameObject().SetActive(text->hasCrest);
    SetWords(m_HeaderText, text->header);
    SetWords(m_InfoText, text->value);
    SetShown(m_View, true);
    play.GetVisibility().Hide(*this, Sight::ForFillUpCams);
    CallLater(&ShowInfoOnGround::HideScoreOnGround, SecondsShown);
}

// The teams table says for which of a team's two colours the text must be dark.
void ShowInfoOnGround::TakeColors(int team)
{
    constexpr Color               White, Black{ 0, 0, 0, 1 };
    const std::optional<TeamInfo> info = FindTeam(team);
    if (!info)
        return;
    ShowCrest(m_Crest, *info);
    m_Band.Get()->SetColor(info->GetTeamColor());
    m_Strip.Get()->SetColor(info->JerseyStripRGB());
    m_HeaderText.Get()->SetColor(info->m_MainText != 0 ? Black : White);
    m_InfoText.Get()->SetColor(info->m_StripText != 0 ? Black : White);
}

void ShowInfoOnGround::HideScoreOnGround()
{
    SetShown(m_View, false);
    GamePlayController::Instance()->GetVisibility().Restore(*this);
    m_Done();
}
