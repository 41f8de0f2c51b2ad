/*
 * Checks that a link's query becomes a map of names to values.
 */
#include "engine/net/Query.h"

#include <gtest/gtest.h>

TEST(Query, LinksFromOutsideGiveWhatTheyCan)
{
    using Fragments = std::map<std::string, std::string, std::less<>>;
    EXPECT_EQ(GetQueryFragments("?room=12&type=4"), (Fragments{ { "room", "12" }, { "type", "4" } }));
    // Parts without '=' or without a name are dropped, and the later room wins.
    EXPECT_EQ(GetQueryFragments("?room=1&&broken&=5&room=2&empty=&"), (Fragments{ { "room", "2" }, { "empty", "" } }));
    EXPECT_EQ(GetQueryFragments(""), Fragments());
}
