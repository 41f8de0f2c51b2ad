/*
 * Checks how friends invite each other to matches, from the text of an invitation or a link up to
 * the buttons that answer it. The first tests only read texts. The others open the online menu,
 * make Asha a friend and hand her invitations straight to the client's event, as if the server had
 * passed them on, then press buttons and look at the popups. The last one also replaces the line,
 * to see what the player tells his friends.
 */
#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"
#include "engine/input/Input.h"
#include "engine/ui/Ui.h"
#include "online/friends/FriendsManager.h"
#include "online/friends/GameInvites.h"
#include "online/friends/InviteLinks.h"
#include "online/ranked/RankedPlayerPicker.h"
#include "online/session/MLManager.h"
#include "tests/TestGame.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

namespace
{
// Asha is always the one who invites, so an answer has to come from the other side. The doubled
// braces are how fmt writes single ones.
std::string WriteInvite(const std::string& room, int state, int type, const std::string& invitee = "ravi")
{
    return fmt::format(R"({{"inviterUID":"asha","inviteeUID":"{}","gameID":"{}","currentState":{},"matchType":{}}})", invitee,
                       room, state, type);
}

// A server that only says welcome, and keeps what the player tells his friends.
struct QuietLine : MessageLine
{
    // The client owns the line, so what was told is kept in a list of the test's, which lasts
    // longer.
    explicit QuietLine(std::vector<std::string>& told)
        : told(told)
    {}

    void Send(Bytes message) override
    {
        const Protocol::Message sent = Protocol::DecodeMessage(message).value();
        // Everything else that the client sends is ignored, so the size of the list counts
        // messages to friends alone.
        if (sent.kind == Protocol::Kind::Tell)
            told.push_back(sent.fields.Get<std::string>("payload"));
    }
    std::vector<Arrival> TakeArrivals() override { return std::exchange(arrivals, {}); }
    State                GetState() const override { return State::Open; }
    double               GetSeconds() const override { return 1; }

    std::vector<std::string>& told;
    std::vector<Arrival>      arrivals;
};

// The player is in the online menu, and Asha is his friend.
void MeetAsha(TestGame& game)
{
    // Asha has to be on the list of friends before she can invite.
    game.LoadScene("UI_Multiplayer_Home");
    RankedDataUpdater::Instance().CreateNewRankedModel({ .name = "Testers" });
    FriendDatum asha;
    asha.friendUID = "asha";
    FriendsManager::Instance().OnFriendsListUpdatedHandler({ { asha } });
    // Asking for it once is enough to have it there, listening, before the first invitation comes.
    GameInvites::Instance();
}

void HearAsha()
{
    MLManager::Instance().GetClient().onEvent.Call(
        { .code = MLEventCodes::kGameInviteEvent, .user = "asha", .payload = WriteInvite("k3p7wd", 0, 16, "") });
}
}

TEST(Friends, OnlyPlainInvitationsOfTheSenderAreRead)
{
    struct Case
    {
        const char* what;
        std::string from, to, room;
        int         state, type;
        bool        isRead;
    };
    // State 0 is an invitation and has to come from the inviter; state 1 is an answer and has to
    // come from the invited one. Type 16 is a friendly match and 128 a co-op match, whose code
    // must end in "co"; a ranked match, 8, can't be joined by invitation. A room has to look like
    // such a code, or a player could lead his friends into any room he names.
    const Case cases[] = {
        { "an invitation", "asha", "ravi", "k3p7wd", 0, 16, true },
        { "an answer comes from the one who was invited", "ravi", "asha", "k3p7wd", 1, 16, true },
        { "in another player's name", "ravi", "asha", "k3p7wd", 0, 16, false },
        { "an answer that somebody else gives", "asha", "ravi", "k3p7wd", 1, 16, false },
        { "to a co-op match", "asha", "ravi", "k3p7wdco", 0, 128, true },
        { "a co-op code for a friendly match", "asha", "ravi", "k3p7wdco", 0, 16, false },
        { "any room that a player names", "asha", "ravi", "Ranked_2", 0, 16, false },
        { "a ranked match", "asha", "ravi", "k3p7wd", 0, 8, false },
        { "an unknown step", "asha", "ravi", "k3p7wd", 99, 16, false },
    };
    for (const Case& c : cases)
    {
        EXPECT_EQ(ReadGameInvite(WriteInvite(c.room, c.state, c.type), c.from, c.to).has_value(), c.isRead) << c.what;
    }
    EXPECT_FALSE(ReadGameInvite("[1, 2", "asha", "ravi"));
}

TEST(Friends, LinksCarryOneCodeAndNothingElse)
{
    using enum InviteLinks::Link::Kind;
    struct Case
    {
        std::string                      text;
        std::optional<InviteLinks::Link> link;
    };
    // Capitals are read as small letters, and a web address does as well as the game's own. A code
    // with a path in it, another scheme, a bare code and an endless one give nothing, so what is
    // read can be used as a name without a second look.
    const Case cases[] = {
        { "ardentia://invite/k3p7wd", { { Match, "k3p7wd" } } },
        { "ardentia://invite/K3P7WD", { { Match, "k3p7wd" } } },
        { "https://cricket.example:8017/invite/k3p7wdco", { { Match, "k3p7wdco" } } },
        { "ardentia://highlights/a1b2d3e4f5", { { Highlights, "a1b2d3e4f5" } } },
        { "ardentia://invite/../../saves", {} },
        { "ardentia://highlights/../a1b2d3", {} },
        { "file:///invite/k3p7wd", {} },
        { "k3p7wd", {} },
        { "ardentia://invite/" + std::string(100'000, 'a'), {} },
    };
    for (const Case& c : cases)
    {
        const auto read = InviteLinks::Read(c.text);
        // Cut short, since one of the texts has 100,000 letters.
        ASSERT_EQ(read.has_value(), c.link.has_value()) << c.text.substr(0, 60);
        if (read)
        {
            EXPECT_EQ(read->kind, c.link->kind) << c.text;
            EXPECT_EQ(read->code, c.link->code) << c.text;
        }
    }
}

TEST(Friends, AnInvitationNeedsAnElevenAndTheFeeAndWhoFollowsItHearsAtOnceThatItIsOff)
{
    TestGame game;
    game.LoadScene("UI_Multiplayer_Home");
    RankedDataUpdater::Instance().CreateNewRankedModel({ .name = "Testers" });
    FriendDatum asha;
    asha.friendUID = "asha";
    FriendsManager::Instance().OnFriendsListUpdatedHandler({ { asha } });
    MLManager& session = MLManager::Instance();
    GameInvites::Instance();

    const auto hear = [&](GameInviteState state, const std::string& room = "k3p7wd", int type = 16) {
        session.GetClient().onEvent.Call({ .code    = MLEventCodes::kGameInviteEvent,
                                           .user    = "asha",
                                           .payload = WriteInvite(room, static_cast<int>(state), type, "") });
    };
    // The new team has no players yet, so accepting ends at the incomplete eleven.
    hear(GameInviteState::SendInvite);
    ASSERT_TRUE(game.Play("wait 1\n tap ACCEPT\n wait \"Incomplete playing XI\"\n tap OK"));

    Random             random;
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    // The starter pack fills the eleven, so the next obstacle is the fee of the co-op match.
    team.AddPlayers(RankedPlayerPicker(team.GetPlayerList(), {}, random).GetStarterPack());
    hear(GameInviteState::SendInvite, "k3p7wdco", 128);
    ASSERT_TRUE(game.Play("wait 1\n tap ACCEPT\n wait \"INSUFFICIENT CURRENCY\"\n tap OK"));

    hear(GameInviteState::SendInvite);
    ASSERT_TRUE(game.Play("wait 1\n tap ACCEPT"));
    // The cancellation comes after he has accepted but before the search for that room starts. It
    // has to be remembered, or he would wait for a match that nobody holds.
    hear(GameInviteState::MatchCancelled);
    // There is no server, so the game's own search has not begun.
    session.GetSearch().Start({ .type = Defines::MatchType::FRIENDLY, .room = "k3p7wd" });
    game.RunFrames(3);
    EXPECT_EQ(session.GetSearch().GetState(), RankBasedMatchmakingState::CANCELED);
}

TEST(Friends, WhoeverWasAboutToPressSomethingElseHasNotAnsweredAnInvitation)
{
    TestGame game;
    MeetAsha(game);

    HearAsha();
    ASSERT_TRUE(game.Play("wait 1"));
    // The places of the buttons are noted while they are there, because the presses below begin
    // before the player could have read them.
    const Vector2 accept = Ui::Get().Find("ACCEPT")->pixel, decline = Ui::Get().Find("DECLINE")->pixel;
    ASSERT_TRUE(game.Play("tap DECLINE\n gone DECLINE"));

    const auto tap = [&](Vector2 pixel) {
        // The press is returned, not done, so that the same one can be made twice. A frame lies
        // between down and up, as with a real finger.
        return [&game, pixel] {
            Input::Get().Add(InputEvents::PointerDown{ 1, pixel });
            game.RunFrames(1);
            Input::Get().Add(InputEvents::PointerUp{ 1, pixel });
        };
    };
    const auto goBack = [&game] {
        Input::Get().Add(InputEvents::KeyChanged{ Key::Escape, true });
        game.RunFrames(1);
        Input::Get().Add(InputEvents::KeyChanged{ Key::Escape, false });
    };
    const std::function<void()> presses[] = { tap(accept), tap(decline), goBack };
    for (const std::function<void()>& press : presses)
    {
        tap({ 5, 5 })();
        game.RunSeconds(1);
        HearAsha();
        // So soon after the popup appears, a press was meant for what was there before, and the
        // invitation has to stay open. The same press a second later is an answer and closes it.
        // That goes for both buttons and for Escape.
        game.RunSeconds(0.15f);
        press();
        game.RunSeconds(1);
        EXPECT_TRUE(Ui::Get().Find("DECLINE"));
        press();
        game.RunSeconds(1);
        EXPECT_FALSE(Ui::Get().Find("DECLINE"));
        // Back to the menu, so that what an answer has opened doesn't get in the way of the next
        // press.
        ASSERT_TRUE(game.Play("until START \"OK\""));
    }
}

TEST(Friends, AnInvitationIsSeenAndAnsweredBeforeTheQuestionThatIsOpen)
{
    TestGame game;
    MeetAsha(game);

    Orvel::UI::PopupBuilder::Reset().SetDescription("Buy it for 60 coins?").SetButton("Keep them").Show();
    // The buttons show their text in capitals, so that is how it is looked for.
    ASSERT_TRUE(game.Play("wait \"KEEP THEM\"\n wait 1"));
    HearAsha();
    // Escape has to close the invitation alone. The question about the coins is still open behind
    // it and can be answered afterwards.
    EXPECT_TRUE(game.Play("wait ACCEPT\n wait 1\n key Escape\n gone ACCEPT\n tap \"KEEP THEM\""));
}

TEST(Friends, WhoInviteEachOtherAtOnceMeet)
{
    // One name comes after "asha" in the alphabet and one before it, so each side of the rule is
    // played once.
    for (const char* self : { "ravi", "anil" })
    {
        SCOPED_TRACE(self);
        TestGame game;
        game.LoadScene("UI_Multiplayer_Home");
        Random             random;
        RankedDataUpdater& team = RankedDataUpdater::Instance();
        team.CreateNewRankedModel({ .name = "Testers", .mp = 100 });
        team.AddPlayers(RankedPlayerPicker(team.GetPlayerList(), {}, random).GetStarterPack());
        FriendDatum asha;
        asha.friendUID = "asha";
        FriendsManager::Instance().OnFriendsListUpdatedHandler({ { asha } });

        std::vector<std::string>    told;
        const RoomClient::LineMaker usual = RoomClient::makeLine;
        RoomClient::makeLine              = [&](const std::string&) {
            auto line = std::make_unique<QuietLine>(told);
            // The welcome is waiting before the client connects, so a single Service is enough to
            // have it signed in under this name.
            line->arrivals.push_back({ Protocol::Encode({ Protocol::Kind::Welcome, { { "user", self } } }), 1 });
            return line;
        };
        RoomClient& client = MLManager::Instance().GetClient();
        // The menu's own line has to go first, so that Connect makes a new one with the maker
        // above.
        client.Disconnect();
        ASSERT_TRUE(client.Connect("token", "Testers", {}));
        client.Service();

        GameInvites::Instance().Invite(asha, Defines::MatchType::FRIENDLY, 2);
        // So far he has told only his own invitation. Asha's crosses it below.
        ASSERT_EQ(told.size(), 1u);
        client.onEvent.Call(
            { .code = MLEventCodes::kGameInviteEvent, .user = "asha", .payload = WriteInvite("k3p7wd", 0, 16, self) });
        // The first by id waits for the other, who accepts.
        const bool accepts = std::string(self) > "asha";
        // Whoever accepts sends two more messages, the last of which names Asha's room. The other
        // says nothing, and his own invitation stays open for her to accept. If both accepted or
        // both waited, they would never meet.
        EXPECT_EQ(told.size(), accepts ? 3u : 1u);
        EXPECT_EQ(told.back().find("k3p7wd") != std::string::npos, accepts);
        EXPECT_EQ(GameInvites::Instance().GetIsInvited("asha"), !accepts);
        RoomClient::makeLine = usual;
    }
}
