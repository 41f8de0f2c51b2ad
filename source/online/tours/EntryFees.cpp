#include "online/tours/EntryFees.h"

#include "core/events/EventManager.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

using Defines::MatchType;

namespace
{
// A fee in the server's configuration, for one type of match
struct EntryFeeData
{
    int FRIENDLY           = 25;
    int MULTIPLAYER        = 50;
    int FRIENDLY_PREMIUM   = 0;
    int RANKED_MULTIPLAYER = 0;
    int WORLDCUP_EVENT     = 25;
};

EntryFeeData LoadFees()
{
    EntryFeeData      fees;
    const std::string text = RemoteConfigHandler::Instance().GetStringValue("entry_fee_ml");
    if (const TextProblems problems = text.empty() ? TextProblems() : ReadJson(text, fees); !problems.empty())
    {
        Log::Warning("The server's entry fees can't be read, so the usual ones are taken: " + ToText(problems, "entry_fee_ml"));
        return {};
    }
    return fees;
}
}

REFLECT(EntryFeeData)
{
    FIELD(FRIENDLY);
    FIELD(MULTIPLAYER);
    FIELD(FRIENDLY_PREMIUM);
    FIELD(RANKED_MULTIPLAYER);
    FIELD(WORLDCUP_EVENT);
}
REFLECT(MatchCharger)
{}

std::optional<MatchType> GetUnmergedType(MatchType match)
{
    if (match == MatchType::MULTIPLAYER)
        return match;
    for (int kind = static_cast<int>(MatchType::RANKED_MULTIPLAYER); kind <= static_cast<int>(MatchType::RANKED_PRO_TEAM);
         kind *= 2)
        if (match == (MatchType::MULTIPLAYER | static_cast<MatchType>(kind)))
            return static_cast<MatchType>(kind);
    Log::Error(fmt::format("Unknown match type: {}", static_cast<int>(match)));
    return std::nullopt;
}

int GetEntryFee(MatchType kind)
{
    const EntryFeeData fees = LoadFees();
    switch (kind)
    {
    case MatchType::FRIENDLY: return fees.FRIENDLY;
    case MatchType::FRIENDLY_PREMIUM: return fees.FRIENDLY_PREMIUM;
    case MatchType::WORLDCUP_EVENT: return fees.WORLDCUP_EVENT;
    case MatchType::RANKED_MULTIPLAYER:
    case MatchType::RANKED_ULTIMATE_TEAM:
    case MatchType::RANKED_PREMIER_LEAGUE:
    case MatchType::RANKED_PRO_TEAM: return fees.RANKED_MULTIPLAYER;
    default: return fees.MULTIPLAYER;
    }
}

// A new team can't know where MP comes from, so the notice says that too.
bool CheckEntryFee(MatchType kind, std::string_view refusal)
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (team && team->mp >= GetEntryFee(kind))
        return true;
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("INSUFFICIENT CURRENCY")
        .SetDescription(std::string(refusal) + "\nYour team gets MP with its daily gifts, or in the shop.")
        .SetButton("OK")
        .Show();
    return false;
}

int GetRoomFee(UserRoomType2Pvs2P roomType)
{
    switch (roomType)
    {
    case UserRoomType2Pvs2P::RoomKessel: return 1000;
    case UserRoomType2Pvs2P::RoomSabina: return 5000;
    case UserRoomType2Pvs2P::RoomEden: return 50000;
    case UserRoomType2Pvs2P::RoomLords: return 100000;
    case UserRoomType2Pvs2P::None: break;
    }
    return 0;
}

std::string DescribeHostFee()
{
    const int fee = GetEntryFee(MatchType::FRIENDLY);
    return fee > 0 ? fmt::format("HOST PAYS {} MP", fee) : "";
}

bool CheckRoomFee(UserRoomType2Pvs2P roomType)
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (team && team->mc >= GetRoomFee(roomType))
        return true;
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("INSUFFICIENT CURRENCY")
        .SetDescription("YOU DONT HAVE SUFFICIENT MCs TO PLAY IN THIS ROOM")
        .SetButton("OK")
        .Show();
    return false;
}

void MatchCharger::OnCreate()
{
    EventManager::StartListening(GameEvents::CHARGE_FOR_MATCH, this, &MatchCharger::ChargeForMatch);
}

// The match also starts if the money isn't enough, because the screens before have checked it.
void MatchCharger::ChargeForMatch()
{
    const std::optional<MatchType> kind = GetUnmergedType(GameManager::Instance()->GetMatchType());
    if (!kind || (kind == MatchType::FRIENDLY && !opensRoom))
        return;
    // Two against two pays the entry that its room shows, in MC.
    const bool   isInMC = kind == MatchType::_2PVS2P;
    const int    fee    = isInMC ? GetRoomFee(roomType) : GetEntryFee(*kind);
    OnlineStake& stake  = GameManager::Instance()->GetUserProfile().onlineStake;
    stake.roomType      = isInMC ? static_cast<int>(roomType) : 0;
    if (fee < 1)
        return;
    // The stake is saved before the fee is taken: if the game is closed in between, it can still be returned.
    int& staked = isInMC ? stake.mc : stake.mp;
    staked      = fee;
    GameManager::Instance()->SaveUserProfileData();
    if (RankedDataUpdater::Instance().UpdateCurrency(isInMC ? -fee : 0, isInMC ? 0 : -fee))
    {
        // After the match the counters show only what it has brought.
        const RankedUserModel& team = *RankedDataUpdater::Instance().GetModel();
        CachedData::SetScrambled(isInMC ? ShownMcKey : ShownMpKey, isInMC ? team.mc : team.mp);
        return;
    }
    staked = 0;
    GameManager::Instance()->SaveUserProfileData();
}
