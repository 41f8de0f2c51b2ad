#include "setup/teams/TeamPicker.h"

#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"
#include "ui/widgets/UICircularList.h"
#include "user/manager/GameManager.h"

REFLECT(TeamPicker)
{
    FIELD(m_Row);
    FIELD(m_SampleTile);
    FIELD(m_Sign);
    OPTIONAL_FIELD(m_Ratings);
    METHOD(Scroll);
}

int FindNextTeam(const std::vector<int>& teams, int from, int step, int takenTeam)
{
    const int count = static_cast<int>(teams.size());
    const int next  = (from + step + count) % count;
    return teams[static_cast<std::size_t>(next)] == takenTeam ? (next + step + count) % count : next;
}

void TeamPicker::OnCreate()
{
    m_Row.Get()->onCurrentSelectionChange.Add(this, &TeamPicker::OnWheelChosen);
}

void TeamPicker::SetTeams(std::vector<int> teams, int chosen)
{
    m_Teams = std::move(teams);

    UICircularListPositionCtrl& wheel = *m_Row.Get();
    wheel.ResetAllListBoxes();
    wheel.SetIsCircular(m_Teams.size() > 2);  // in a circle of two, the other one is always hidden at the far end
    for (std::size_t i = 0; i < m_Teams.size(); ++i)
    {
        GameObject& tile = m_SampleTile.Get()->Clone(wheel.GetGameObject().FindPath("Items"));
        tile.SetName("Team" + GetTeamAbbreviation(m_Teams[i]));
        tile.Get<UICircularListBox>()->listBoxID = static_cast<int>(i);
        ShowCrest(tile.GetBelow<Crest>(true), m_Teams[i]);
        tile.SetActive(true);
    }
    Choose(std::clamp(chosen, 0, static_cast<int>(m_Teams.size()) - 1));
    wheel.JumpTo(m_Index);
}

void TeamPicker::ShowArrows(bool areShown)
{
    for (const char* arrow : { "Left", "Right" })
        m_Row.Get()->GetGameObject().GetParent()->FindPath(arrow)->SetActive(areShown);
}

void TeamPicker::GoTo(int index)
{
    Choose(index);
    m_Row.Get()->GoTo(m_Index);
}

void TeamPicker::Scroll(int step)
{
    GoTo(FindNextTeam(m_Teams, m_Index, step, getTakenTeam ? getTakenTeam() : -1));
}

// A drag, a tap or a key has chosen; the wheel may still glide there.
void TeamPicker::OnWheelChosen(int index)
{
    if (index == m_Index)
        return;
    if (!getTakenTeam || m_Teams[static_cast<std::size_t>(index)] != getTakenTeam())
        return Choose(index);

    const int  count     = static_cast<int>(m_Teams.size());
    const bool isForward = (index - m_Index + count) % count <= count / 2;
    m_Index              = index;
    Scroll(isForward ? 1 : -1);
}

void TeamPicker::Choose(int index)
{
    constexpr float BestRating = 100, FillSeconds = 0.2f;

    m_Index = index;
    m_Sign.Get()->Show(GetTeam());

    const TeamInfo& team = *GameManager::Instance()->GetTeamInfo(GetTeam());
    const int       ratings[]{ team.m_RatingBat, team.m_RatingBowl, team.m_RatingField };
    Tweens::Get().StopGroup(this);
    for (std::size_t i = 0; i < m_Ratings.size(); ++i)
    {
        const GameObject& row = *m_Ratings[i].Get();
        row.FindPath("Value")->Get<Text>()->SetText(std::to_string(ratings[i]));
        Tweens::Get().Start({ *row.FindPath("Bar/Fill")->Get<Image>(),
                              &Image::GetFillAmount,
                              &Image::SetFillAmount,
                              static_cast<float>(ratings[i]) / BestRating,
                              FillSeconds,
                              { .group = this } });
    }
    onChanged.Call();
}
