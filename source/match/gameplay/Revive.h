#pragma once

#include "core/defines/AdPlacement.h"

#include <optional>
#include <string>

class GameManager;
class GamePlayController;

// When a batsman of the user is out, the player may have the ball bowled again, a few times a match. The popup is a step of
// Stage::Revive: it shows GetReviveOffer, calls Revive if the player accepts, and resumes.
struct ReviveOffer
{
    int         done  = 0;  // revives before this one
    int         slots = 0;
    int         gems  = 0;  // the price
    AdPlacement placement{};
};

// The player's answer, for analytics.
struct ReviveReport
{
    ReviveOffer offer;
    std::string result;  // "reviveByAd", "reviveByGems" or "reviveCancel"
    bool        isRevived = false;
    std::string lastShot;  // of the last shot: "PERFECT|Cover drive|12" is its timing, name and number
    std::string dismissal;
};

enum class RevivePayment { Video, Gems };  // for Video, the player must have watched it to its end

// None if the mode has no revives, if they are used up, or if the batsman isn't the user's.
std::optional<ReviveOffer> GetReviveOffer(const GamePlayController& play);

// Charges, counts and cancels the ball. False, and nothing changes, without an offer or without enough gems.
[[nodiscard]] bool Revive(GamePlayController& play, RevivePayment payment);

// The rules of quick matches, Tests and super overs. Other modes override MatchMode's.
std::optional<ReviveOffer> GetUsualReviveOffer(const GameManager& game);
void                       CountUsualRevive();
