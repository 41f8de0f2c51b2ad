#include "online/team/TeamStrip.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedLevels.h"
#include "online/team/RankBadgePanel.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "user/bars/StoreEntry.h"

#include <fmt/format.h>

REFLECT(TeamStrip)
{
    FIELD(m_TeamName);
    FIELD(m_Logo);
    FIELD(m_Rank);
    FIELD(m_Level);
    FIELD(m_LevelFill);
    FIELD(m_Experience);
    METHOD(Open);
}

void GrowExperienceBar(Image& bar)
{
    Tweens::Get().StopGroup(&bar);
    Tweens::Get().Start({ bar,
                          &Image::GetFillAmount,
                          &Image::SetFillAmount,
                          GetRankedLevelProgress(),
                          1.0f,
                          { .ease = Ease::InOutExpo, .group = &bar } });
}

void TeamStrip::OnCreate()
{
    m_LevelFill.Get()->SetFillAmount(0);
    const auto refill = [this] {
        if (GetIsActiveAndEnabled())
            Fill();
    };
    RankedDataUpdater::onChanged.Add(*this, refill);
    Leagues::onPlaceChanged.Add(*this, refill);
}

void TeamStrip::Fill()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    m_TeamName.Get()->SetPlainText(model->name);
    ShowTeamLogo(m_Logo, model->s_logo_id, model->s_jer_id);
    const RankedProgressionLevelData& level = GetRankedLevel();
    m_Rank.Get()->Initialize(level.Rank, level.Level);
    SetWords(m_Level, GetLevelName(level));
    SetWords(m_Experience, GetIsAboveLadder() ? fmt::format("XP : {:.0f}", model->exp)
                                              : fmt::format("XP : {:.0f}/{}", model->exp, level.MaxValue));
    GrowExperienceBar(*m_LevelFill.Get());
}

void TeamStrip::Open(const std::string& screen)
{
    if (RankedDataUpdater::Instance().GetModel())
        OpenScreen(*this, screen);
}
