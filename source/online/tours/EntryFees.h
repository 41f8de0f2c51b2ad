#pragma once

#include "core/defines/MatchDefines.h"
#include "core/singletons/Manager.h"

#include <optional>
#include <string>
#include <string_view>

// The rooms for two against two.
enum class UserRoomType2Pvs2P { None = 0, RoomKessel = 1, RoomSabina = 2, RoomEden = 3, RoomLords = 4 };

// The type of an online match, without the bit that all of them have. None for a match against the computer, or for several
// types.
std::optional<Defines::MatchType> GetUnmergedType(Defines::MatchType match);

int GetEntryFee(Defines::MatchType kind);     // MP; the server may change it
int GetRoomFee(UserRoomType2Pvs2P roomType);  // MC

std::string DescribeHostFee();  // for a match among friends, whose guest pays nothing; empty if it's free

// Whether the ranked team has enough MP for this type of match. If not, the player sees `refusal`.
bool CheckEntryFee(Defines::MatchType kind, std::string_view refusal);
bool CheckRoomFee(UserRoomType2Pvs2P roomType);  // the same for a room of two against two

// Keys of CachedData: the balances that the team's counters showed last
inline constexpr std::string_view ShownMcKey = "mcValue", ShownMpKey = "mpValue";

// Takes the fee when a match begins, at the event CHARGE_FOR_MATCH.
class MatchCharger : public Manager<MatchCharger>
{
    REFLECTED(MatchCharger);

public:
    UserRoomType2Pvs2P roomType  = UserRoomType2Pvs2P::None;  // for the next match of two against two
    bool               opensRoom = false;                     // among friends, only the host pays

protected:
    void OnCreate() override;

private:
    void ChargeForMatch();
};
