#include "protocol/Energy.h"
#include "protocol/RoomMessage.h"

#include <gtest/gtest.h>
#include <random>

namespace
{
Protocol::Table MakeEveryValue()
{
    using namespace Protocol;
    return { { std::uint8_t(5), "byte key" },
             { 5, -7 },
             { "5", 1.5f },
             { "null", {} },
             { "flag", true },
             { "byte", std::uint8_t(200) },
             { "place", Triple{ 1, 2, 3 } },
             { "list", IntList{ 1, -2 } },
             { "bytes", Bytes(3) },
             { "inner", Table{ { 1, "हिन्दी" } } } };
}
}

TEST(Protocol, EveryValueComesBackAndThreeKindsOfKeyStayApart)
{
    const Protocol::Table table = Protocol::Decode(Encode(MakeEveryValue())).value();
    EXPECT_EQ(table, MakeEveryValue());
    EXPECT_EQ(table.Get<std::string>(std::uint8_t(5)), "byte key");
    EXPECT_EQ(table.Get<std::int32_t>(5), -7);
    EXPECT_EQ(table.Get<float>("5"), 1.5f);
}

TEST(Protocol, ALargeTableFindsItsKeysAndKeepsItsOrder)
{
    constexpr int   Count = 1000;
    Protocol::Table table, changes;
    for (int i = 0; i < Count; ++i)
    {
        table.Set(i * 7 % Count, i);
        changes.Set(i, i % 2 == 0 ? Protocol::Value() : Protocol::Value("odd"));
    }
    EXPECT_EQ(table.Get<std::int32_t>(7), 1);
    table.Merge(changes);
    EXPECT_EQ(table.GetEntries().size(), Count / 2);
    EXPECT_EQ(table.GetEntries().front().key, Protocol::Key(7));
    EXPECT_EQ(table.Get<std::string>(Count - 1), "odd");
    EXPECT_EQ(table.Find(Count - 2), nullptr);
}

TEST(Protocol, DamagedMessagesAreRefusedOrStaySound)
{
    const Bytes sound = Encode(MakeEveryValue());
    for (std::size_t size = 0; size < sound.size(); ++size)
        EXPECT_FALSE(Protocol::Decode(BytesView(sound).first(size))) << "cut at " << size;

    Protocol::Table deep;
    for (int depth = 0; depth < Protocol::DeepestTable; ++depth)
        deep = Protocol::Table{ { 0, deep } };
    EXPECT_FALSE(Protocol::Decode(Encode(deep)));
    EXPECT_FALSE(Protocol::Decode(Encode(Protocol::Table{ { 0, std::numeric_limits<float>::infinity() } })));
    Protocol::Table many, wide;
    for (int entry = 0; entry < 1000; ++entry)
        wide.Set(entry, {});
    for (int inner = 0; inner < 20; ++inner)
        many.Set(inner, wide);
    EXPECT_FALSE(Protocol::Decode(Encode(many)));

    std::mt19937 random(1);
    for (int round = 0; round < 20000; ++round)
    {
        Bytes bytes = sound;
        for (int flips = 0; flips < 3; ++flips)
            bytes[random() % bytes.size()] = static_cast<std::byte>(random());
        if (const auto table = Protocol::Decode(bytes))
            ASSERT_EQ(Protocol::Decode(Encode(*table)), table);
    }
}

TEST(Energy, RefillsByTheHourAndIsNeverOverspent)
{
    Protocol::Energy energy;
    EXPECT_TRUE(energy.Change(-4, 1000));
    EXPECT_FALSE(energy.Change(-2, 1000 + 3599));
    EXPECT_EQ(energy.GetCount(1000 + 3600), 1) << "it comes back with the next second";
    EXPECT_EQ(energy.GetCount(1000 + 3601), 2);
    EXPECT_TRUE(energy.Change(5, 5000));
    EXPECT_TRUE(energy.Change(-1, 5000));
    EXPECT_EQ(energy.GetCount(5001), 4) << "a refill beyond full is not kept for later";
}
