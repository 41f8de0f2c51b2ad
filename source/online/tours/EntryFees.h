#pragma once

#include "core/defines/MatchDefines.h"
#include "core/singletons/Manager.h"

#include <optional>
#include <string_view>

// The rooms in which two play against two.
enum class UserRoomType2Pvs2P { None = 0, RoomKessel = 1, RoomSabina = 2, RoomEden = 3, RoomLords = 4 };

// One kind of online match, without the bit that all of them have. None for a match against the computer, or of several kinds.
std::optional<Defines::MatchType> GetUnmergedType(Defines::MatchType match);

int GetEntryFee(Defines::MatchType kind);     // MP; the server may change it
int GetRoomFee(UserRoomType2Pvs2P roomType);  // MC

// Whether the ranked team has the MP for such a match. If not, the player reads why he can't play it.
bool CheckEntryFee(Defines::MatchType kind, std::string_view refusal);

// Takes the fee when a match begins: it listens to CHARGE_FOR_MATCH.
class MatchCharger : public Manager<MatchCharger>
{
    REFLECTED(MatchCharger);

public:
    UserRoomType2Pvs2P roomType = UserRoomType2Pvs2P::None;  // of the match between four that comes next

protected:
    void OnCreate() override;

private:
    void ChargeForMatch();
};
