/*
 * Ends a running engine by signals in a child process, then reads in the parent the preferences it
 * left on disk. A signal that can be caught must lead to an orderly exit; one that can't must find
 * the settings already saved.
 */
#include "engine/app/Engine.h"
#include "engine/app/Application.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <csignal>

// Closing the terminal, Ctrl+C, logging out.
TEST(Engine, EndsInGoodOrderWhenTheSystemEndsIt)
{
    for (const int signal : { SIGHUP, SIGINT, SIGTERM })
    {
        SCOPED_TRACE(strsignal(signal));
        const TemporaryFolder folder;
        const auto            play = [&] {
            {
                // The engine has its own block because std::exit doesn't destroy local objects, so
                // it must shut down before that call.
                Engine engine({ .dataFolder = folder.GetPath() });
                engine.QuitOnSignals();
                Preferences::Get().SetInt("Volume", 7);
                // Raised before Run, which must still notice it and return.
                raise(signal);
                engine.Run();
            }
            std::exit(0);
        };
        EXPECT_EXIT(play(), ::testing::ExitedWithCode(0), "");
        EXPECT_EQ(Preferences(folder / "preferences.json").GetInt("Volume"), 7);
    }
}

TEST(Engine, KeepsSettingsWhenThePhoneKillsAPausedGame)
{
    const TemporaryFolder folder;
    const auto            play = [&] {
        const Engine engine({ .dataFolder = folder.GetPath() });
        Preferences::Get().SetInt("Volume", 7);
        // SIGKILL lets no destructor run, so pausing is the last chance to write.
        Application::Get().SetIsPaused(true);
        raise(SIGKILL);
    };
    EXPECT_EXIT(play(), ::testing::KilledBySignal(SIGKILL), "");
    EXPECT_EQ(Preferences(folder / "preferences.json").GetInt("Volume"), 7);
}
