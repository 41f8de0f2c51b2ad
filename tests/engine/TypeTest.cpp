#include "engine/reflection/Reflect.h"

#include <gtest/gtest.h>

namespace
{
enum class Side : std::int8_t { LEFT = -1, RIGHT = 1, WIDE = 100 };

struct Person
{
    std::string                          name;
    std::vector<std::shared_ptr<Person>> friends;
};

struct Player : Person
{
    int                  caps = 0;
    std::map<int, float> averages;
    std::optional<Side>  side;
    void                 Promote(int by) { caps += by; }
};
}

REFLECT_ENUM(Side, LEFT, RIGHT, WIDE)

REFLECT(Person)
{
    FIELD(name);
    FIELD(friends);
}

REFLECT(Player)
{
    Base<Person>();
    Field("Caps won", &Player::caps);
    FIELD(averages);
    FIELD(side);
    METHOD(Promote);
}

TEST(Type, EnumValuesReadAndWriteTheirNames)
{
    EXPECT_EQ(ToText(Side::LEFT), "LEFT");
    EXPECT_EQ(ToText(static_cast<Side>(7)), "7");
    EXPECT_EQ(FromText<Side>("WIDE"), Side::WIDE);
    EXPECT_EQ(FromText<Side>("-1"), Side::LEFT);
    EXPECT_EQ(FromText<Side>("7"), std::nullopt);
    EXPECT_EQ(FromText<Side>("left"), std::nullopt);
}

TEST(Type, FieldsAndMethodsAreReachedByTheirNames)
{
    Player      player;
    const Type& type = Type::Of<Player>();
    ASSERT_EQ(Type::Find("Player"), &type);

    const Field* caps = type.FindField("Caps won");
    ASSERT_TRUE(caps);
    type.FindMethod("Promote")->call(&player, 3);
    EXPECT_EQ(caps->type->ReadInteger(caps->In(&player)), 3);

    const Field* name = type.FindField("name");  // the base's
    ASSERT_TRUE(name);
    *static_cast<std::string*>(name->In(&player)) = "Vell";
    EXPECT_EQ(player.name, "Vell");
    EXPECT_EQ(type.FindField("friends")->type->GetList().element->GetShared().record, type.GetBase());
}
