/*
 * Runs online matches between two or four conducted games and checks that the devices keep the
 * same score and that the stakes are settled as expected when a player drops out, returns or gives
 * up. Party starts the games and listens to their events; its scores map gathers what the games
 * state before a ball, and its helpers run the conductor until that map shows the progress wanted.
 * Between such runs the tests kill, cut, slow or stall games, or put their own callbacks in place,
 * and then judge by exit codes and by phrases in the logs. The helpers' fatal assertions leave
 * only the helper, so several tests ask HasFailure before they go on.
 */
#include "tests/server/conductor/ChangedGame.h"
#include "tests/server/conductor/Conductor.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <set>

namespace
{
// An upper bound in seconds of the conductor's time, not an expected length. A run that is given a
// condition normally ends long before it, as soon as the condition holds.
constexpr double LongestMatch = 3600;

// Several games in one match, of which partners play two each
struct Party
{
    // The callback set here captures this, so a Party must stay where it was built: a copy or a
    // moved one would still write its scores into the old object.
    Party(unsigned seed, const std::string& script, int players)
        : conductor(seed)
    {
        for (int i = 0; i < players; ++i)
            games.push_back(&conductor.Start(script, { .delaySeconds = 0.05, .jitterSeconds = 0.01 }));
        conductor.onEvent = [this](const ConductedGame& game, std::uint8_t code, const Protocol::Table& data) {
            constexpr int StateEvent = 28, GamePlayState = 19;
            // A state is filed under its ball and its game. A game that states the same ball
            // again, as after a return, overwrites its entry, so the size of the inner map is the
            // number of different games that have spoken.
            if (code == StateEvent && data.Get<std::int32_t>("R11") == GamePlayState)
                scores[data.Get<std::int32_t>("RA")][&game] = data.Get<std::int32_t>("RB");
        };
    }

    // The count runs from the start of the match, not from the last call. PlayBalls(2) waits until
    // every game in the party has stated the score before ball 3, which proves that ball 2 is
    // complete on each device.
    void PlayBalls(int count)
    {
        // Asking contains first matters: at would throw for a ball that nobody has mentioned yet,
        // and the index operator would add an empty entry.
        ASSERT_TRUE(conductor.Run(LongestMatch, [&] {
            return scores.contains(count + 1) && scores.at(count + 1).size() == games.size();
        })) << Describe();
        // The score for the ball may have been stated by a game that has stopped since, so
        // reaching the ball isn't enough.
        for (const ConductedGame* game : games)
            ASSERT_TRUE(game->GetIsRunning()) << Describe();
        ExpectEqualBooks();
    }

    // Compares the scores ball by ball with that of the first game in the inner map. A ball that
    // only some games have stated is compared among those. An entry left empty by a test's index
    // operator is harmless, as the inner loop, and with it begin, is then never reached.
    void ExpectEqualBooks() const
    {
        for (const auto& [ball, known] : scores)
            for (const auto& [game, score] : known)
                EXPECT_EQ(score, known.begin()->second) << "before ball " << ball << Describe();
    }

    // The player only comes back to give the match up.
    void GiveUp(ConductedGame& game)
    {
        // The new script replaces the one for the match. It ends with a wait for the words about
        // the lost match, so the exit code that PlayToTheEnd looks at covers them too.
        conductor.Kill(game);
        conductor.StartAgain(game, "scene UI_Multiplayer_Home\ntap CancelBtn\nwait \"YOU LOST THE MATCH YOU LEFT\" 100\n");
    }

    // Brings players back into a running match. The remaining script comes from TwoAgainstTwo even
    // if the party began with CoopMatch, and starts at its "until UserResultText", because the
    // steps before that belong to the set-up. Without that phrase substr would throw.
    void Return(std::initializer_list<ConductedGame*> players)
    {
        const std::string script = ReadScript("TwoAgainstTwo");
        // All of them are killed before the first is started again, and ten seconds pass in
        // between, so that several players are away at the same time rather than one after the
        // other.
        for (ConductedGame* game : players)
            conductor.Kill(*game);
        (void)conductor.Run(10);
        for (ConductedGame* game : players)
            conductor.StartAgain(*game, "scene UI_Multiplayer_Home\ntap PlayBtn\n" +
                                            script.substr(script.find("until UserResultText")));
    }
    void Return(ConductedGame& game) { Return({ &game }); }

    // Counts games, not occurrences: a log that has the phrase twice still adds one. Games started
    // outside the party, such as a spectator, are left out.
    std::ptrdiff_t Count(const std::string& words) const
    {
        return std::ranges::count_if(
            games, [&](const ConductedGame* game) { return game->ReadLog().find(words) != std::string::npos; });
    }

    // Unlike PlayBalls, this wants each game to have ended with exit code 0. A game that is still
    // running has a negative code and fails here as well.
    void PlayToTheEnd()
    {
        ASSERT_TRUE(conductor.Run(LongestMatch)) << Describe();
        for (const ConductedGame* game : games)
            EXPECT_EQ(game->exitCode, 0) << Describe();
        ExpectEqualBooks();
    }

    std::string Describe() const
    {
        constexpr std::size_t Length = 900;
        std::string           words;
        for (const ConductedGame* game : games)
        {
            const std::string log = game->ReadLog();
            // The smaller of the two lengths keeps the subtraction from wrapping round for a short
            // log. With 1200 characters the text starts at 300, with 500 it starts at 0.
            words += "\n--- " + log.substr(log.size() - std::min(log.size(), Length));
        }
        return words;
    }

    Conductor                                          conductor;
    // These point to what conductor.Start returned. A restarted game keeps its ConductedGame,
    // which is why the pointers, and the keys in scores, still fit after Return and GiveUp.
    std::vector<ConductedGame*>                        games;
    std::map<int, std::map<const ConductedGame*, int>> scores;  // before each ball, as each device has told the others
};
}

TEST(OnlineMatch, IsPlayedByTwoPartnersAgainstTheComputer)
{
    Party party(1, ReadScript("CoopMatch"), 2);
    party.PlayBalls(14);  // into the third over: both have brought on a bowler, or faced one
    if (HasFailure())
        return;
    party.Return(*party.games.front());
    // Six balls more than before, not twenty. The player who came back must state the score before
    // ball 21 as well, or the run doesn't succeed.
    party.PlayBalls(20);
    if (HasFailure())
        return;
    party.GiveUp(*party.games.back());
    party.PlayToTheEnd();
    // Exactly one of the two logs may have the phrase, although both players belong to the side
    // that gave up.
    EXPECT_EQ(party.Count("This side has given the match up."), 1) << party.Describe();
}

// The bowler's last choice then comes after his ball. It used to hold up the next batsman or bowler, and the match was lost.
TEST(OnlineMatch, IsPlayedByPartnersWhoseMessagesComeOneByOne)
{
    Party party(5, ReadScript("CoopMatch"), 2);
    // Replaces the 0.01 that Party gave the games, before the conductor runs for the first time,
    // so the set-up is played under the larger jitter too.
    for (ConductedGame* game : party.games)
        game->weather.jitterSeconds = 0.3;
    party.PlayToTheEnd();
    // The phrase is given without "This side", so that the zero covers a surrender of whichever
    // side the log names.
    EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
}

// Each device pays as it leaves the set-up. When a game was killed just before it did, its player paid nothing, his partner lost his
// stake, and their opponents won.
TEST(OnlineMatch, CostsNothingIfAPlayerIsGoneBeforeItBegins)
{
    // How far the set-up has come is read from the events: a state event that carries
    // ChoosingElevens tells that a game is at that step, and a ReadyEvent that a choice has been
    // made.
    constexpr int    StateEvent = 28, ReadyEvent = 2, ChoosingElevens = 11;
    constexpr double BeyondTheSeat = 100;

    struct Case
    {
        const char* script;
        // Fewer games choose than play: two ready events are awaited from four players, and one
        // from the two partners.
        std::size_t players, choosers;
        const char* refund;
    };
    for (const Case& c : { Case{ "TwoAgainstTwo", 4, 2, "has brought 0 MP and 1000 MC." },
                           Case{ "CoopMatch", 2, 1, "has brought 50 MP and 0 MC." } })
    {
        // Summed over the three moments, because at a single one it may be that nobody has paid
        // yet.
        std::ptrdiff_t refunds = 0;
        for (const double secondsAfterChoice : { 0.1, 0.5, 0.8 })
        {
            SCOPED_TRACE(c.script + fmt::format(", {} s after the last choice", secondsAfterChoice));
            Party                          party(3, ReadScript(c.script), static_cast<int>(c.players));
            std::set<const ConductedGame*> choosing;
            std::size_t                    choices = 0;
            // This takes the place of the callback that Party installed, so scores stays empty
            // here and PlayBalls would wait in vain.
            party.conductor.onEvent = [&](const ConductedGame& game, std::uint8_t code, const Protocol::Table& data) {
                if (code == StateEvent && data.Get<std::int32_t>("R11") == ChoosingElevens)
                    choosing.insert(&game);
                // A ready event counts only once all the players have been seen choosing. With
                // four players, one that comes while three are in the set adds nothing. The set
                // keeps a repeated state from counting twice.
                choices += code == ReadyEvent && choosing.size() == c.players ? 1 : 0;
            };
            ASSERT_TRUE(party.conductor.Run(LongestMatch, [&] { return choices == c.choosers; })) << party.Describe();
            (void)party.conductor.Run(secondsAfterChoice);
            party.conductor.Kill(*party.games.back());
            (void)party.conductor.Run(BeyondTheSeat);
            // The killed player comes back only after BeyondTheSeat has passed, and has to reach
            // the home screen and stay there for a while, which gives his game time to settle.
            party.conductor.StartAgain(*party.games.back(), "scene UI_Multiplayer_Home\nwait _1vs1 100\nwait 20\n");
            (void)party.conductor.Run(BeyondTheSeat, [&] { return !party.games.back()->GetIsRunning(); });
            EXPECT_EQ(party.games.back()->exitCode, 0) << party.Describe();
            // Whoever settled must have got the full refund. Nought on both sides also passes,
            // which is why the sum is checked after the loop.
            EXPECT_EQ(party.Count("Settled the stake"), party.Count(c.refund)) << party.Describe();
            refunds += party.Count(c.refund);
        }
        EXPECT_GT(refunds, 0) << "nobody had paid at any of these moments";
    }
}

// The others already wait for him, and have no match yet that they could send him.
TEST(OnlineMatch, BeginsWithAPlayerWhoseGameWasKilledWhileItLoaded)
{
    constexpr int StateEvent = 28, GamePlayState = 19;

    Party                          party(3, ReadScript("TwoAgainstTwo"), 4);
    std::set<const ConductedGame*> there;
    // Party's callback is copied into next before the assignment replaces it, and is called at the
    // end, so PlayBalls still gets its scores. A reference to onEvent would make the lambda call
    // itself.
    party.conductor.onEvent = [&, next = party.conductor.onEvent](const ConductedGame& game, std::uint8_t code,
                                                                  const Protocol::Table& data) {
        if (code == StateEvent && data.Get<std::int32_t>("R11") == GamePlayState)
            there.insert(&game);
        next(game, code, data);
    };
    ASSERT_TRUE(party.conductor.Run(LongestMatch, [&] { return !there.empty(); })) << party.Describe();
    // The run stopped at the first game that reached play, so normally others are still loading;
    // the first of those in the party's order is taken. If all four had arrived together, the
    // assertion below would end the test.
    const auto late = std::ranges::find_if(party.games, [&](ConductedGame* game) { return !there.contains(game); });
    ASSERT_NE(late, party.games.end());
    party.Return(**late);
    party.PlayBalls(3);
    EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
}

// One of them loads the match longer. He is in the room by then, but can't send the match to the other, who asks for it.
TEST(OnlineMatch, GoesOnAfterAnyTwoOfFourReturnTogether)
{
    Party party(3, ReadScript("TwoAgainstTwo"), 4);
    // Holds a game up whenever it sends a join, at the start of the match and after each return.
    // The first player is held for 6 and the others for 8, so of a returning pair the first player
    // is ready sooner.
    party.conductor.tamper = [&](ConductedGame& game, Bytes& message) {
        if (message.at(0) == static_cast<std::byte>(Protocol::Kind::Join))
            party.conductor.Stall(game, &game == party.games.front() ? 6 : 8);
    };
    // Pairs the first player with each of the three others in turn: after ball 1 with the second,
    // after ball 2 with the third, after ball 3 with the fourth. A failure ends the loop, since
    // PlayBalls can't leave the test by itself.
    for (std::size_t other = 1; other < party.games.size() && !HasFailure(); ++other)
    {
        party.PlayBalls(static_cast<int>(other));
        if (!HasFailure())
            party.Return({ party.games.front(), party.games[other] });
    }
    party.PlayBalls(5);
    EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
}

// None of them has the match any more. That is nobody's fault, whoever is the first to notice.
TEST(OnlineMatch, HasNoResultIfAllFourReturnTogether)
{
    Party party(3, ReadScript("TwoAgainstTwo"), 4);
    party.PlayBalls(1);
    if (HasFailure())
        return;
    // Set only after the first ball, so the joins at the start aren't held up. Here the last
    // player is the slow one, and the other three are back about two seconds before him.
    party.conductor.tamper = [&](ConductedGame& game, Bytes& message) {
        if (message.at(0) == static_cast<std::byte>(Protocol::Kind::Join))
            party.conductor.Stall(game, &game == party.games.back() ? 8 : 6);
    };
    party.Return({ party.games[0], party.games[1], party.games[2], party.games[3] });
    party.PlayToTheEnd();
    EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
    // No result doesn't mean an open end: each of the four games must still have settled its
    // stake.
    EXPECT_EQ(party.Count("Settled the stake"), 4) << party.Describe();
}

// The others bowl the ball again for him, and the one whose line is away doesn't hear why.
TEST(OnlineMatch, GoesOnIfOneOfFourReturnsWhileAnothersLineIsLost)
{
    Party party(3, ReadScript("TwoAgainstTwo"), 4);
    party.PlayBalls(2);
    if (HasFailure())
        return;
    // The cut lasts longer than the ten seconds for which Return leaves the first player away, so
    // for about 18 seconds after his restart the second player's line is still lost.
    party.conductor.Cut(*party.games[1], 28);
    party.Return(*party.games.front());
    // Needs the score before ball 5 from all four, and so from the player with the lost line too.
    party.PlayBalls(4);
    EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
}

// The last player's line is away while the toss is called and won by the other side. Then both players repeat what he has missed, and
// his partner's choice comes before the call.
TEST(OnlineMatch, BeginsWithAPlayerWhoHasMissedTheToss)
{
    // OpponentsHaveWon is compared with RA of the toss event, and LastSeat with the PUT property
    // that a player's game sends. The outcome of the toss depends on the seed, so up to LastSeed
    // matches are begun to find one that fits.
    constexpr int    TossEvent = 7, OpponentsHaveWon = 6, LastSeat = 4, LastSeed = 16;
    constexpr double UntilItIsNoticed = 22, SlowLine = 0.5, LongestStart = 100;

    std::string script = ReadScript("TwoAgainstTwo");
    // Whichever game is asked can then answer the toss. The words go in front of the first "Next,
    // OK", and insert would throw if the script had none.
    script.insert(script.find("Next, OK"), "Heads, ChooseBat, ");
    int won = 0;
    for (unsigned seed = 1; seed <= LastSeed && won != OpponentsHaveWon; ++seed)
    {
        Party                party(seed, script, 4);
        ConductedGame*       last   = nullptr;
        const ConductedGame* caller = nullptr;
        // Reads the messages without changing them, and remembers the game that names the last
        // seat. This must have happened before the toss, because last is dereferenced right after
        // it.
        party.conductor.tamper      = [&](ConductedGame& game, const Bytes& message) {
            const auto said = Protocol::DecodeMessage(message);
            if (said && said->fields.Get<Protocol::Table>("properties").Get<std::int32_t>("PUT") == LastSeat)
                last = &game;
        };
        party.conductor.onEvent = [&, next = party.conductor.onEvent](const ConductedGame& game, std::uint8_t code,
                                                                      const Protocol::Table& data) {
            // Only the first toss event is used; a repeated one must not change who the caller is.
            if (code == TossEvent && !caller)
            {
                caller = &game;
                won    = data.Get<std::int32_t>("RA");
            }
            next(game, code, data);
        };
        ASSERT_TRUE(party.conductor.Run(LongestMatch, [&] { return caller != nullptr; })) << party.Describe();
        if (won != OpponentsHaveWon)
            continue;
        // The run has just stopped at the toss event, so the line goes while that message is still
        // under way to the others.
        party.conductor.Cut(*last, UntilItIsNoticed);
        // Only the caller's messages get slower, from 0.05 to 0.5 seconds; the other games keep
        // their delay and so overtake him.
        for (ConductedGame* game : party.games)
            game->weather.delaySeconds = game == caller ? SlowLine : game->weather.delaySeconds;
        EXPECT_TRUE(party.conductor.Run(LongestStart, [&] { return party.scores[1].size() == party.games.size(); }))
            << party.Describe();
        EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
    }
    // Fails if none of the 16 seeds gave the toss to the opponents, since the checks above would
    // then have been skipped without notice.
    EXPECT_EQ(won, OpponentsHaveWon);
}

// The first game is left standing on a screen where it has to choose, and its partner must show
// the matching message. Party isn't used, because the two games need different scripts.
TEST(OnlineMatch, TellsAPartnerWhatTheOtherOneChooses)
{
    constexpr unsigned LastSeed   = 16;
    constexpr int      StateEvent = 28, GamePlayState = 19;

    struct Case
    {
        const char* screen;
        const char* message;
        int         lastBall;  // before which it comes, if the toss lets the side begin with it
    };
    const Case cases[] = {
        { "Choose your openers", "WAITING FOR OTHER PLAYER TO SELECT STRIKER BATSMAN.", 1 },
        { "Next bowler", "WAITING FOR OTHER PLAYER...", 18 },
    };
    const std::string script = ReadScript("CoopMatch");
    const std::string start  = script.substr(0, script.find("until UserResultText"));
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.message);
        bool isTold = false;
        // One seed that shows the message is enough, as the toss decides whether the side bats or
        // bowls first.
        for (unsigned seed = 1; seed <= LastSeed && !isTold; ++seed)
        {
            // Declared before the conductor, whose callback refers to it, so it outlives that
            // callback.
            int       ball = 0;
            Conductor conductor(seed);
            conductor.onEvent = [&](const ConductedGame&, std::uint8_t code, const Protocol::Table& data) {
                if (code == StateEvent && data.Get<std::int32_t>("R11") == GamePlayState)
                    ball = data.Get<std::int32_t>("RA");
            };
            // Presses its way to the screen and then does nothing for 20 seconds, which gives the
            // partner time to show that he is waiting.
            conductor.Start(start + "until \"" + c.screen + "\" \"Next, OK\" 400\nwait 20\n");
            const ConductedGame& partner = conductor.Start(start + "until \"" + c.message + "\" \"Next, OK\" 400\n");
            (void)conductor.Run(LongestMatch, [&] { return partner.exitCode >= 0 || ball >= c.lastBall; });
            // The run also stops when lastBall is reached. The partner's exit code is then still
            // negative, and the next seed gets its turn.
            isTold = partner.exitCode == 0;
        }
        EXPECT_TRUE(isTold);
    }
}

// The first of them chooses ten overs and certain rain.
TEST(OnlineMatch, IsStoppedByTheSameRainOnAllDevices)
{
    const std::string script = ReadScript("CoopMatch");
    // The opening quote belongs to the phrase, so what follows it is the old list of buttons. That
    // list goes on behind Overs10 and Rain100, and the script now ends at the rain instead of the
    // result.
    const std::string play   = "until UserResultText \"";
    const std::size_t start  = script.find(play);
    Party             party(4,
                            script.substr(0, start) + "until \"RAIN INTERRUPTION\" \"Overs10, Rain100, " +
                                script.substr(start + play.size()) + "wait 5\n",
                            2);
    party.PlayToTheEnd();
    EXPECT_GT(party.scores.size(), 24u);  // not before the fourth over
}

TEST(OnlineMatch, IsLostByTheWholeSideOfWhoeverGivesUp)
{
    Party party(2, ReadScript("TwoAgainstTwo"), 4);
    party.PlayBalls(8);
    if (HasFailure())
        return;
    party.GiveUp(*party.games[1]);
    party.PlayToTheEnd();
    EXPECT_EQ(party.Count("This side has given the match up."), 1) << party.Describe();
    // Two logs tell of the gain, so both opponents are paid, and neither the player who left nor
    // his partner is.
    EXPECT_EQ(party.Count("The match has brought 0 MP and 1500 MC."), 2) << party.Describe();
}

// One player loses his game at the toss and another during the match; both come back. There is also a spectator.
TEST(OnlineMatch, IsPlayedByFour)
{
    // Lets the same test be run with other seeds. Text that isn't a number gives seed 0, and
    // without the variable it is 3.
    const char* seed = std::getenv("FIRST_SEED");
    Party       party(seed ? static_cast<unsigned>(std::atoi(seed)) : 3, ReadScript("TwoAgainstTwo"), 4);
    // All four have stated a score for ball 0, before the first ball. The random wait that follows
    // moves the kill to a different moment for each seed, and as the conductor's own generator is
    // used, a seed repeats its run.
    ASSERT_TRUE(party.conductor.Run(LongestMatch, [&] { return party.scores[0].size() == party.games.size(); }));
    (void)party.conductor.Run(std::uniform_real_distribution<>(0, 6)(party.conductor.GetRandom()));
    party.Return(*party.games[party.conductor.GetRandom()() % party.games.size()]);
    const std::string listed = "Lanterns v Lanterns: 2 overs";
    std::string       watch  = ReadScript("OnlineSpectator");
    // This ends because the new text doesn't contain the old one: in it, "Lanterns v Lanterns" is
    // followed by " &" and not by ": 2 overs".
    for (std::size_t place = watch.find(listed); place != std::string::npos; place = watch.find(listed))
        watch.replace(place, listed.size(), "Lanterns & Lanterns v Lanterns & Lanterns: 5 overs");
    // Not added to the party's games, so PlayBalls doesn't wait for its score and its exit code
    // has to be checked separately.
    const ConductedGame& spectator = party.conductor.Start(watch);
    party.PlayBalls(8);
    if (HasFailure())
        return;
    party.Return(*party.games[party.conductor.GetRandom()() % party.games.size()]);
    party.PlayToTheEnd();
    EXPECT_EQ(spectator.exitCode, 0) << spectator.ReadLog();
    EXPECT_GT(party.scores.size(), 10u);
    EXPECT_EQ(party.Count("has given the match up."), 0) << party.Describe();
    EXPECT_EQ(party.Count("Settled the stake"), 4) << party.Describe();
    const std::ptrdiff_t winners = party.Count("The match has brought 0 MP and 1500 MC.");
    EXPECT_TRUE(winners == 2 || winners == 0) << party.Describe();  // or it was a tie
}

// His game gives the match up, and his partner must not lose it for that.
TEST(OnlineMatch, HasNoResultIfAForgedScoreIsShownToOneOpponentAlone)
{
    constexpr int OneOpponent = 3;

    Party                party(2, ReadScript("TwoAgainstTwo"), 4);
    const ConductedGame* cheat  = nullptr;  // the first player, whose score counts; only his game describes the room
    // Starts as true to hold back the differing score during the first two balls. It is set to
    // false afterwards, and goes back to true with the first message that TellAnotherScore reports
    // as changed.
    bool                 isTold = true;
    party.conductor.tamper      = [&](const ConductedGame& game, Bytes& message) {
        if (message.at(0) == static_cast<std::byte>(Protocol::Kind::SetRoomProperties))
            cheat = &game;
        // Until the first SetRoomProperties message cheat is null, so messages of all games pass
        // unchanged.
        if (&game != cheat)
            return;
        isTold = isTold || ChangedGame::TellAnotherScore(message, OneOpponent);
        ChangedGame::ForgeScore(message);
    };
    party.PlayBalls(2);
    isTold = false;
    // PlayToTheEnd would be too strict here, since it also demands equal scores and exit code 0
    // from all four.
    ASSERT_TRUE(party.conductor.Run(LongestMatch)) << party.Describe();
    EXPECT_EQ(party.Count("The score cards differ too much."), 1) << party.Describe();
    EXPECT_EQ(party.Count("The match has brought 0 MP and 1000 MC."), 4) << "all get their fees back" << party.Describe();
}
