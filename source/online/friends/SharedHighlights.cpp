/*
 * Uploads saved highlights and copies a link to them, or downloads those behind a link, saves them
 * and plays them. Share packs the highlights with their result and the sender's name, and Follow
 * hands the server's answer to Show. Nothing from a download is saved or played before
 * KeepPossible has removed the balls that can't be shown and accepted the rest.
 */
#include "online/friends/SharedHighlights.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/events/Toasts.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "online/backend/Backend.h"
#include "online/friends/InviteLinks.h"
#include "online/wire/RecordWire.h"
#include "presentation/replays/HighlightsManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "user/downloads/DLCFileManager.h"
#include "user/downloads/DLCPopView.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

using Orvel::UI::DLCPopView;
using Orvel::UI::ServerNotificationView;

struct SharedMatch
{
    HighlightsData highlights;
    std::string    result;
    std::string    senderName;
};
REFLECT(SharedMatch)
{
    FIELD(highlights);
    FIELD(result);
    FIELD(senderName);
}

// Serves both directions. An upload sends `match` and gets `code` back, while a download sends
// `code` and gets `match` back.
struct HighlightsRequest
{
    std::string match;  // set when they are uploaded
    std::string code;   // set when they are requested
};
REFLECT(HighlightsRequest)
{
    FIELD(match);
    FIELD(code);
}

namespace
{
constexpr std::size_t LongestResult = 80, LongestName = 24;

// The notices for waiting pass no time, and the handler of the answer hides or replaces them.
void Tell(const char* words, float seconds = 0)
{
    ResuableUIContainer::Show<ServerNotificationView>()->UpdateView(words, true, seconds);
}

// Uses the checks for data of an opponent's device, which are enough to show the ball.
bool KeepPossible(HighlightBall& ball)
{
    // Only the success of the round trip counts here: the ball keeps its own outcome and values.
    const auto outcome = RecordWire::UnpackOutcome(RecordWire::PackOutcome({ ball.outcome, ball.values }));
    if (!outcome || !RecordWire::GetAreNamed(ball.book) || !GetIsPlayable(MatchInfo(ball.book)))
        return false;
    std::vector<ReplayEntry> entries;
    // An entry that can't be packed is left out and the ball stays. One that packs but can't be
    // read back costs the whole ball.
    for (const ReplayEntry& entry : ball.entries)
        if (const auto message = RecordWire::Pack(entry))
        {
            std::optional<ReplayEntry> read = RecordWire::Unpack(message->data);
            if (!read)
                return false;
            entries.push_back(std::move(*read));
        }
    ball.entries = std::move(entries);
    return true;
}

void KeepPossible(std::string& words, std::size_t mostLetters)
{
    // Brackets go before the cut, so that they don't use up the limit.
    std::erase_if(words, [](char letter) { return letter == '<' || letter == '>'; });
    // The limit counts letters but resize counts bytes, and a letter can take several bytes in
    // UTF-8. FindByte turns the one into the other.
    words.resize(Utf8::FindByte(words, mostLetters));
}

bool KeepPossible(SharedMatch& match)
{
    KeepPossible(match.result, LongestResult);
    KeepPossible(match.senderName, LongestName);
    // One impossible ball costs only itself. This has to run before the check below that some
    // balls are left.
    std::erase_if(match.highlights.replayData, [](HighlightBall& ball) { return !KeepPossible(ball); });
    // Only offline matches have highlights. In the legend's matches, the scenario determines the teams.
    const HighlightsData& highlights = match.highlights;
    const GameEntryPrefs& entry      = highlights.gameEntryPrefs;
    const bool            isOffline =
        highlights.matchType == Defines::MatchType::NORMAL || highlights.matchType == Defines::MatchType::TEST_MATCH;
    // The ids of the legend's matches count from one and the table from zero, so id 3 looks up
    // entry 2. In other matches both teams must be known to this game.
    const bool hasTeams =
        GameDataReader::Instance().GetLegendaryMatchInfo(highlights.legendaryMatchID - 1) ||
        (GameManager::Instance()->GetTeamInfo(entry.userTeam) && GameManager::Instance()->GetTeamInfo(entry.opponentTeam));
    const auto& settings = entry.matchSettings;
    // The settings may be absent, so they are tested before the stadium is read. Show depends on
    // this too, as it reads the stadium without asking again.
    return !highlights.replayData.empty() && isOffline && hasTeams && settings &&
           GameManager::Instance()->isStadiumAvailML(static_cast<StadiumTags>(settings->stadium));
}

void Show(const BackendAnswer& answer)
{
    constexpr const char* Failed = "COULDN'T DOWNLOAD HIGHLIGHTS. PLEASE TRY AGAIN LATER.";

    const auto sent  = answer.Read<HighlightsRequest>();
    // A failed or unreadable answer becomes an empty match, so one check covers the request, the
    // data and its contents.
    auto       match = sent ? GamePrefsManager::DeserializeObject<SharedMatch>(sent->match) : std::nullopt;
    if (!match || !KeepPossible(*match))
        return Tell(Failed, 2);
    // The sender leaves his name empty if he has no account, hence "Guest". This comes after the
    // cleaning, so a name made of brackets alone also becomes "Guest".
    SaveHighlights(match->highlights, match->result, match->senderName.empty() ? "Guest" : match->senderName);
    // Plays the saved copy rather than the downloaded one. This relies on the newest highlights
    // being first in the list.
    std::optional<HighlightsData> saved = LoadHighlights(ListHighlights().front().number);
    if (!saved)
        return Tell(Failed, 2);
    const auto stadium = static_cast<StadiumTags>(saved->gameEntryPrefs.matchSettings->stadium);
    // The highlights are saved by now, so the player can still watch them from his list once he
    // has the stadium.
    if (GameManager::Instance()->isStadiumDlcBased(stadium) && !DLCFileManager::Instance().IsStadiumDownloaded(stadium))
    {
        ResuableUIContainer::Hide<ServerNotificationView>();
        return ResuableUIContainer::Show<DLCPopView>()->UpdateView(DLCPopView::popupType::Highlights, { stadium });
    }
    Tell("STARTING HIGHLIGHTS.", 2);
    HighlightsManager::RunHighlights(std::move(*saved));
}
}

void SharedHighlights::Share(int number)
{
    std::optional<HighlightsData> highlights = LoadHighlights(number);
    const auto                    list       = ListHighlights();
    const auto                    summary    = std::ranges::find(list, number, &HighlightsSummary::number);
    // Both are needed: the file holds the balls, but only the summary has the words of the result.
    if (!highlights || summary == list.end())
        return Toasts::Raise("These highlights can't be shared.");
    const Account*    user = Accounts::Instance().GetUser();
    const SharedMatch match{ std::move(*highlights), summary->resultForUI, user ? user->name : "" };
    Tell("SHARING HIGHLIGHTS, PLEASE WAIT...");
    Backend::Instance().Post("/highlights/share", HighlightsRequest{ .match = GamePrefsManager::SerializeObject(match) },
                             [](const BackendAnswer& answer) {
                                 // Comes first, so that the notice about waiting goes away on
                                 // failure as well as on success.
                                 ResuableUIContainer::Hide<ServerNotificationView>();
                                 const auto sent = answer.Read<HighlightsRequest>();
                                 // An answer that can be read but has no code is also a refusal.
                                 // Status 0 is told apart as a server that wasn't reached.
                                 if (!sent || sent->code.empty())
                                     return Toasts::Raise(answer.status == 0 ? "UNABLE TO REACH SERVER"
                                                                             : "THE SERVER CAN'T TAKE THESE HIGHLIGHTS");
                                 Machine::Get().SetClipboard(InviteLinks::GetHighlightsLink(sent->code));
                                 Toasts::Raise("Link copied: send it to your friends");
                             });
}

void SharedHighlights::Follow(const std::string& code)
{
    Tell("DOWNLOADING HIGHLIGHTS. PLEASE WAIT!");
    // Show needs nothing but the answer, so the download doesn't depend on the screen that started
    // it.
    Backend::Instance().Post("/highlights/read", HighlightsRequest{ .code = code }, &Show);
}
