/*
 * Checks the rules of the ranked team: what packs deal, which elevens may play, how contracts are
 * spent and given back, and what a discard pays. The tests that need a team begin with MakeTeam,
 * which leaves 50 mp, 1000 mc and the cards of a starter pack in the one RankedDataUpdater
 * instance. Free functions such as GetSelectedSquad and UpdateContractsAtMatchStart are then
 * called and their effect is read back from its model. Direct edits of the model go through
 * Change.
 */
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "online/match/OnlineMatchStart.h"
#include "online/ranked/RankedContracts.h"
#include "online/ranked/RankedEleven.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <set>

class Ranked : public GameTest
{
protected:
    static RankedDataUpdater& GetTeam() { return RankedDataUpdater::Instance(); }

    // The model is created before the cards are added to it. Which players are dealt is up to the
    // picker, so the tests take their cards from the squad or the inventory and never expect a
    // certain player.
    static void MakeTeam()
    {
        GetTeam().CreateNewRankedModel({ .name = "Testers", .mp = 50, .mc = 1000 });
        Random             random;
        RankedPlayerPicker picker(GetTeam().GetPlayerList(), {}, random);
        GetTeam().AddPlayers(picker.GetStarterPack());
    }
};

TEST_F(Ranked, PacksHoldWhatTheyPromiseAndNobodyTwice)
{
    // The content is compared as a whole map, so a kind of card that isn't listed must not be
    // dealt at all. Without a nationality the country of the cards isn't checked.
    struct Case
    {
        RankedCardType                      pack;
        std::map<RankedCardType, int>       content;
        std::optional<Defines::Nationality> nationality;
    };
    using enum RankedCardType;
    // The Pakistan pack, for example, must hold 2 gold, 2 silver and 3 bronze cards, all seven of
    // that country. For Masters the picker must deal nothing.
    const Case cases[]{
        { Gold, { { Gold, 4 }, { Silver, 3 }, { Bronze, 1 } }, {} },
        { Legends, { { Legends, 2 }, { Gold, 3 } }, {} },
        { Pakistan, { { Gold, 2 }, { Silver, 2 }, { Bronze, 3 } }, Defines::Nationality::Pakistan },
        { Masters, {}, {} },
    };
    // One generator serves all rounds, so each of the 200 draws of a pack goes on from where the
    // last one stopped.
    Random random;
    for (const Case& c : cases)
        for (int i = 0; i < 200; ++i)
        {
            RankedPlayerPicker            picker(GetTeam().GetPlayerList(), {}, random);
            std::map<RankedCardType, int> content;
            // Starts empty for each pack: the same player may turn up in two packs, but not twice
            // in one.
            std::set<int>                 ids;
            for (const RankedPlayerDatum* card : picker.GetPlayers(c.pack, c.nationality))
            {
                // A kind enters the map only with its first card, so an empty pack equals the
                // empty map that Masters expects.
                ++content[card->CardType];
                EXPECT_TRUE(ids.insert(card->ID).second);
                EXPECT_TRUE(!c.nationality || card->Nationality == *c.nationality);
            }
            EXPECT_EQ(content, c.content);
        }
}

TEST_F(Ranked, ACountryWithTooFewPlayersOfAKindStillFillsItsPacks)
{
    using Defines::Nationality;
    MakeTeam();
    // Leaves South Africa without a single fit silver player. The injuries end 60 after the
    // present time, so they still hold while the packs are drawn below.
    GetTeam().Change([](RankedUserModel& model) {
        for (const RankedPlayerDatum& card : GetTeam().GetPlayerList())
            if (card.Nationality == Nationality::Southafrica && card.CardType == RankedCardType::Silver)
                model.players_injured.push_back({ card.ID, Utility::GetTimestampNow() + 60 });
    });
    Random random;
    for (const Nationality country : { Nationality::Australia, Nationality::Southafrica })
    {
        RankedPlayerPicker picker(GetTeam().GetPlayerList(), {}, random);
        // Only the size is checked, since a missing kind has to be made up for by other cards.
        EXPECT_EQ(picker.GetPlayers(RankedCardType::Australian, country).size(), 7u);
    }
}

TEST_F(Ranked, OfTwoTeamsInOneShirtOneChangesAndBothKeepTheirNames)
{
    MakeTeam();
    const SharedTeam team = GetOwnTeam().value();
    // The same team stands on both sides, so the shirts are sure to clash.
    SetOnlineTeams({ team }, { team }, false);
    const TeamInfo* own      = GameManager::Instance()->GetTeamInfo(GetOnlineTeamId(true, 0));
    const TeamInfo* opponent = GameManager::Instance()->GetTeamInfo(GetOnlineTeamId(false, 0));
    ASSERT_TRUE(own && opponent);
    EXPECT_EQ(own->m_DisplayName, opponent->m_DisplayName);
    EXPECT_NE(own->m_JerseyRGB, opponent->m_JerseyRGB);
}

TEST_F(Ranked, AnOpponentCantPlayWithElevenBatsmen)
{
    MakeTeam();
    SharedTeam team = GetOwnTeam().value();
    // The untouched team has to be accepted first. This shows that the refusal below comes from
    // the changed eleven alone.
    EXPECT_TRUE(ReadTeam(ToTable(team)));
    team.eleven.clear();
    // Takes the first eleven batsmen of the list, so the number of players is right and only their
    // mix is wrong. The eleven holds pointers into the player list, not copies.
    for (const RankedPlayerDatum& card : GetTeam().GetPlayerList())
        if (card.PlayerCategory == Defines::PlayerCategory::kBatsman && team.eleven.size() < 11)
            team.eleven.push_back(&card);
    EXPECT_FALSE(ReadTeam(ToTable(team)));
}

TEST_F(Ranked, NobodyGetsAPlayerWhoIsInjured)
{
    MakeTeam();
    std::set<int> fit;
    GetTeam().Change([&fit](RankedUserModel& model) {
        // The first eight bronze players go into the fit set. From the ninth on the size check is
        // true, so the insertion is skipped and the player is injured instead.
        for (const RankedPlayerDatum& card : GetTeam().GetPlayerList())
            if (card.CardType == RankedCardType::Bronze && (fit.size() == 8 || !fit.insert(card.ID).second))
                model.players_injured.push_back({ card.ID, Utility::GetTimestampNow() + 60 });
    });
    Random             random;
    RankedPlayerPicker picker(GetTeam().GetPlayerList(), {}, random);
    std::set<int>      dealt;
    for (const RankedPlayerDatum* card : picker.GetPlayers(RankedCardType::Bronze))
        dealt.insert(card->ID);
    // With eight fit players the pack has to deal every one of them. Equal sets therefore show
    // both that nobody injured was dealt and that nobody fit was left out.
    EXPECT_EQ(dealt, fit);
}

TEST_F(Ranked, TheFirstPlayersMakeAnElevenThatMayPlayAndLastsOverARestart)
{
    MakeTeam();
    const RankedCards eleven  = GetSelectedSquad(RankedTeamType::RankedDefaultTeam);
    const int         captain = GetTeam().GetOrCreateCaptain(RankedTeamType::RankedDefaultTeam)->ID;
    // An empty text means that no rule is broken.
    EXPECT_EQ(CheckForRankedSquadCompositionRule(eleven, captain), "");

    RankedCards order = eleven;
    // Changes the default order, so that an eleven picked anew after the restart couldn't pass for
    // the saved one.
    std::swap(order[0], order[10]);
    SaveSelectedSquad(RankedTeamType::RankedDefaultTeam, order);
    // The order is kept as IDs, which can still be compared after the restart, whatever becomes of
    // the cards' addresses.
    std::vector<int> ids;
    for (const RankedPlayerDatum* card : order)
        ids.push_back(card->ID);
    Restart();
    EXPECT_EQ(GetTeam().GetModel()->mc, 1000);
    std::vector<int> found;
    for (const RankedPlayerDatum* card : GetSelectedSquad(RankedTeamType::RankedDefaultTeam))
        found.push_back(card->ID);
    EXPECT_EQ(found, ids);
}

TEST_F(Ranked, AMatchTakesContractsFromThoseWhoPlay)
{
    MakeTeam();
    const RankedCards eleven = GetSelectedSquad(RankedTeamType::RankedDefaultTeam);
    const int         player = eleven.front()->ID;
    // The full number of contracts on a fresh card; the last check relies on it being the limit
    // too.
    const int         before = GetTeam().GetModel()->Find(player)->contracts;
    UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    EXPECT_EQ(GetTeam().GetModel()->Find(player)->contracts, before - 1);
    // Then his cards have a match off, which has no result.
    StartMatchWithoutContracts();
    // The latest match took no contracts, so there is nothing to return for it, and the one spent
    // on the match before stays spent.
    GetTeam().Change(&ReturnContracts);
    EXPECT_EQ(GetTeam().GetModel()->Find(player)->contracts, before - 1);
    // One contract is gone already, so before - 1 more matches bring the player to zero. With 5 at
    // first, the loop runs four times.
    for (int i = 1; i < before; ++i)
        UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    EXPECT_FALSE(AllTeamPlayersHaveAvailableContracts(RankedTeamType::RankedDefaultTeam));
    UpdateContractsOfPlayer(player, 100);
    EXPECT_EQ(GetTeam().GetModel()->Find(player)->contracts, before) << "never more than the most";
}

TEST_F(Ranked, ADiscardPaysAndLeavesTheOtherCardsAsTheyWere)
{
    MakeTeam();
    const RankedCards cards = GetTeam().GetInventory();
    const int         gone  = GetTeam().GetOrCreateCaptain(RankedTeamType::RankedDefaultTeam)->ID;
    // The captain is the one to go. If he is also the first card, the last one is watched instead.
    const int         stays = cards.front()->ID == gone ? cards.back()->ID : cards.front()->ID;
    // The reward depends on the kind of the card, so it is read while the model still has that
    // card.
    const auto [mc, mp]     = RankedDataUpdater::GetDiscardReward(GetTeam().GetModel()->Find(gone)->cardType);
    // A level set by hand shows whether the discard rebuilds the remaining cards instead of
    // leaving them alone.
    GetTeam().Change([stays](RankedUserModel& model) { model.Find(stays)->level = 4; });
    GetTeam().DiscardPlayers({ gone });
    EXPECT_EQ(GetTeam().GetModel()->mc, 1000 + mc);
    EXPECT_EQ(GetTeam().GetModel()->mp, 50 + mp);
    EXPECT_EQ(GetTeam().GetModel()->Find(stays)->level, 4);
    EXPECT_NE(GetTeam().GetOrCreateCaptain(RankedTeamType::RankedDefaultTeam)->ID, gone);
    EXPECT_FALSE(GetTeam().UpdateCurrency(-100000, 0));
}
