#include "engine/Listeners.h"

#include <gtest/gtest.h>

namespace
{
struct Scorer : Object
{
    int runs = 0;

    void OnRuns(int count) { runs += count; }
    void Retire() { Forget(); }
};
}

TEST(Listeners, HearAsOftenAsTheyAskedAndNotOnceTheyAreDestroyed)
{
    Listeners<int> listeners;
    Scorer         once, twice;
    for (int i = 0; i < 2; ++i)
    {
        listeners.AddOnce(&once, &Scorer::OnRuns);
        listeners.Add(&twice, &Scorer::OnRuns);
    }
    listeners.Call(1);
    listeners.Remove(&twice, &Scorer::OnRuns);
    listeners.Call(4);
    EXPECT_EQ(once.runs, 5);
    EXPECT_EQ(twice.runs, 6);

    once.Retire();
    twice.Retire();
    listeners.Call(6);
    EXPECT_EQ(once.runs, 5);
    EXPECT_TRUE(listeners.GetIsEmpty());
}
