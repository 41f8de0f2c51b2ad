#include "online/team/TeamCreatorView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "online/team/RankedCard.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"

REFLECT(TeamCreatorView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_NameField);
    FIELD(m_Logo);
    FIELD(m_JerseyName);
    METHOD(ChangeLogo);
    METHOD(ChangeJersey);
    METHOD(CreateTeam);
}

namespace
{
constexpr int         FreeSet = 1;
constexpr int         FirstMP = 50, FirstMC = 1000;
constexpr std::size_t LeastLetters = 3;
constexpr int         MostLetters  = 14;

bool GetIsPlain(char letter)
{
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9') ||
           letter == '_';
}
}

void TeamCreatorView::OnShow()
{
    m_NameField.Get()->SetLimit(MostLetters);
    m_Jerseys.clear();
    for (const JerseyItemData& jersey : GameDataReader::Instance().jerseyData)
        if (jersey.Set == FreeSet)
            m_Jerseys.push_back(jersey.UID);
    ChangeJersey(0);
}

void TeamCreatorView::ChangeLogo(int step)
{
    m_LogoId = (m_LogoId + step + GetLogoCount()) % GetLogoCount();
    ShowTeamLogo(m_Logo, m_LogoId, m_Jerseys.empty() ? -1 : m_Jerseys[m_Jersey]);
}

void TeamCreatorView::ChangeJersey(int step)
{
    if (!m_Jerseys.empty())
    {
        m_Jersey           = (m_Jersey + m_Jerseys.size() + static_cast<std::size_t>(step)) % m_Jerseys.size();
        const auto& tables = GameDataReader::Instance().jerseyData;
        SetWords(m_JerseyName, std::ranges::find(tables, m_Jerseys[m_Jersey], &JerseyItemData::UID)->Name);
    }
    ChangeLogo(0);
}

bool TeamCreatorView::CheckName(const std::string& name)
{
    if (m_ProfanityChecker.FindFoulWords(name))
    {
        Orvel::UI::PopupBuilder::Reset()
            .SetTitle("Foul language")
            .SetDescription("Using foul language is prohibited, please change the team name")
            .SetButton("Ok")
            .Show();
        return false;
    }
    const bool isLong = name.size() >= LeastLetters;
    if (isLong && std::ranges::all_of(name, &GetIsPlain))
        return true;
    GameManager::Instance()->showToastOnUiThread(isLong ? "Invalid team name" : "Team name should have atleast 3 characters",
                                                 false);
    return false;
}

void TeamCreatorView::CreateTeam()
{
    const std::string name = m_NameField.Get()->GetText();
    if (!CheckName(name) || m_Jerseys.empty())
        return;
    const Account* user = Accounts::Instance().GetUser();
    RankedDataUpdater::Instance().CreateNewRankedModel({ .userId    = user ? user->id : "",
                                                         .name      = name,
                                                         .s_logo_id = m_LogoId,
                                                         .s_jer_id  = m_Jerseys[m_Jersey],
                                                         .mp        = FirstMP,
                                                         .mc        = FirstMC,
                                                         .i_logos   = { m_LogoId },
                                                         .i_jer     = { m_Jerseys[m_Jersey] },
                                                         .un_lvl    = { 0 } });
    GameManager::Instance()->GetUserProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    GameManager::Instance()->SaveUserProfileData();
    GeneratedCardsView::Open(*GetStateMachine(), TakeStarterPack(), "Your first players");
}
