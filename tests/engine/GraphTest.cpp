#include "engine/reflection/Graph.h"
#include "engine/files/Crypto.h"
#include "engine/reflection/Reflect.h"

#include <gtest/gtest.h>
#include <random>

namespace
{
enum class Medal : std::int8_t { NONE = -1, GOLD = 1 };

struct Member
{
    virtual ~Member() = default;
    std::string             name;
    std::shared_ptr<Member> partner;
};

struct Captain : Member
{
    std::int64_t since = 0;
};

struct Club
{
    std::vector<std::shared_ptr<Member>> members;
    std::shared_ptr<Member>              captain;
    std::map<std::string, std::any>      cache;
    std::array<Medal, 2>                 medals{};
    std::optional<double>                share;
    std::uint64_t                        largest = 0;
};

Club MakeClub()
{
    Club club;
    auto captain     = std::make_shared<Captain>();
    auto member      = std::make_shared<Member>();
    captain->name    = std::string("V\0ll", 4);
    captain->since   = -638'000'000'000'000'000;
    captain->partner = member;
    member->partner  = captain;
    club.members     = { member, captain, nullptr };
    club.captain     = captain;
    club.cache       = { { "coins", 250 },
                         { "rate", 0.1f },
                         { "name", std::string("Ann") },
                         { "medal", Medal::GOLD },
                         { "recent", std::vector<int>{ 1, 2 } },
                         { "best", std::shared_ptr<Member>(member) } };
    club.medals      = { Medal::GOLD, Medal::NONE };
    club.share       = 0.3;
    club.largest     = ~std::uint64_t{ 0 };
    return club;
}

void BreakCircle(Club& club)
{
    for (const std::shared_ptr<Member>& member : club.members)
        if (member)
            member->partner.reset();
}

// For players who change their saves.
void RepairChecksum(Bytes& bytes)
{
    const std::size_t   size = bytes.size() - sizeof(Crypto::Block);
    const Crypto::Block sum  = Crypto::Md5(BytesView(bytes).first(size));
    std::ranges::copy(sum, bytes.begin() + static_cast<std::ptrdiff_t>(size));
}
}

REFLECT_ENUM(Medal, NONE, GOLD)

REFLECT(Member)
{
    FIELD(name);
    FIELD(partner);
}

REFLECT(Captain)
{
    Base<Member>();
    FIELD(since);
}

REFLECT(Club)
{
    FIELD(members);
    FIELD(captain);
    FIELD(cache);
    FIELD(medals);
    FIELD(share);
    FIELD(largest);
}

TEST(Graph, ACopyHasTheSameShapeAndTypes)
{
    Club        club = MakeClub();
    std::string problem;
    Club        copy = ReadGraph<Club>(*WriteGraph(club), problem).value_or(Club());

    ASSERT_EQ(copy.members.size(), 3u);
    EXPECT_EQ(copy.members[2], nullptr);
    EXPECT_EQ(copy.members[1], copy.captain);
    EXPECT_NE(copy.captain, club.captain);
    EXPECT_EQ(copy.captain->partner, copy.members[0]);
    EXPECT_EQ(copy.members[0]->partner, copy.captain);
    ASSERT_TRUE(dynamic_cast<Captain*>(copy.captain.get()));
    EXPECT_EQ(static_cast<Captain&>(*copy.captain).since, -638'000'000'000'000'000);
    EXPECT_EQ(copy.captain->name, club.captain->name);
    EXPECT_EQ(std::any_cast<int>(copy.cache["coins"]), 250);
    EXPECT_EQ(std::any_cast<float>(copy.cache["rate"]), 0.1f);
    EXPECT_EQ(std::any_cast<Medal>(copy.cache["medal"]), Medal::GOLD);
    EXPECT_EQ(std::any_cast<std::vector<int>>(copy.cache["recent"]), (std::vector{ 1, 2 }));
    EXPECT_EQ(std::any_cast<std::shared_ptr<Member>>(copy.cache["best"]), copy.members[0]);
    EXPECT_EQ(copy.medals, club.medals);
    EXPECT_EQ(copy.share, 0.3);
    EXPECT_EQ(copy.largest, club.largest);
    BreakCircle(club);
    BreakCircle(copy);
}

TEST(Graph, AFieldThatTheProgramNoLongerHasIsSkipped)
{
    Club              club  = MakeClub();
    Bytes             bytes = *WriteGraph(club);
    const std::size_t at    = AsText(bytes).find("members");
    bytes[at]               = std::byte{ 'M' };
    RepairChecksum(bytes);

    std::string         problem;
    std::optional<Club> copy = ReadGraph<Club>(bytes, problem);
    ASSERT_TRUE(copy) << problem;
    EXPECT_TRUE(copy->members.empty());
    EXPECT_EQ(copy->captain->partner->partner, copy->captain);
    EXPECT_EQ(copy->share, 0.3);
    copy->captain->partner.reset();
    BreakCircle(club);
}

TEST(Graph, DamagedAndHostileBytesAreRefused)
{
    Club club = MakeClub();
    BreakCircle(club);
    const Bytes bytes = *WriteGraph(club);
    std::string problem;

    EXPECT_FALSE(ReadGraph<Captain>(bytes, problem));
    EXPECT_NE(problem.find("they hold a Club, not a Captain"), std::string::npos) << problem;
    for (std::size_t i = 0; i < bytes.size(); ++i)
    {
        Bytes changed = bytes;
        changed[i] ^= std::byte{ 1 };
        EXPECT_FALSE(ReadGraph<Club>(changed, problem)) << i;
        EXPECT_FALSE(ReadGraph<Club>(BytesView(bytes).first(i), problem)) << i;
    }

    // Any bytes must be answered quickly, and without using much memory.
    std::mt19937 random(7);
    for (int i = 0; i < 20'000; ++i)
    {
        Bytes changed = bytes;
        for (unsigned changes = random() % 4; changes > 0; --changes)
            changed[4 + random() % (bytes.size() - 20)] = static_cast<std::byte>(random());
        RepairChecksum(changed);
        if (std::optional<Club> read = ReadGraph<Club>(changed, problem))
            BreakCircle(*read);
    }
}
