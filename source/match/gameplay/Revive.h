#pragma once

#include "telemetry/ads/AdPlacement.h"

#include <optional>
#include <string>

class GameManager;
class GamePlayController;

// A dismissed batsman of the user may have the ball bowled again, a few times a match. The popup hangs on Stage::Revive: it shows
// GetReviveOffer, calls Revive if the user accepts, and resumes.
struct ReviveOffer
{
    int         done  = 0;  // before this one
    int         slots = 0;
    int         gems  = 0;  // the price
    AdPlacement placement{};
};

// For analytics: how the player has answered.
struct ReviveReport
{
    ReviveOffer offer;
    std::string result;  // "reviveByAd", "reviveByGems" or "reviveCancel"
    bool        isRevived = false;
    std::string lastShot;  // "PERFECT|Cover drive|12": its timing, name and number
    std::string dismissal;
};

enum class RevivePayment { Video, Gems };  // a video must have been watched to its end

// None if the mode has no revives, they are used up, or the batsman isn't the user's.
std::optional<ReviveOffer> GetReviveOffer(const GamePlayController& play);

// Charges, counts and cancels the ball. False, and nothing changes, without an offer or without the gems.
[[nodiscard]] bool Revive(GamePlayController& play, RevivePayment payment);

// The rules of quick matches, Tests and super overs. Other modes override MatchMode's.
std::optional<ReviveOffer> GetUsualReviveOffer(const GameManager& game);
void                       CountUsualRevive();
