/*
 * Checks that the machine's id lives in the preferences and that only plain https addresses reach
 * the system's opener. The second test puts its own xdg-open at the front of PATH and reads from a
 * file what that program received.
 */
#include "engine/device/Machine.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/ExpectedError.h"

#include <cstdlib>
#include <gtest/gtest.h>
#include <thread>

TEST(Machine, KeepsItsIdAsLongAsItsPreferences)
{
    const TemporaryFolder folder;
    const auto            readId = [&](const char* file) {
        // Machine is given no preferences, so it has to find these itself; they must exist while
        // it is asked.
        Preferences preferences(folder / file);
        return Machine().GetInfo().id;
    };
    const std::string id = readId("first.json");
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(readId("first.json"), id);
    EXPECT_NE(readId("second.json"), id);
}

TEST(Machine, OpensOnlyPlainHttpsAddresses)
{
    const ExpectedError refused("no plain https address");

    // Stands in for the system's program and writes down what it was asked to open.
    const TemporaryFolder folder;
    const auto            opened = folder / "opened";
    // The script writes to a .part file and renames it, so the file waited for below is complete
    // as soon as it exists.
    ASSERT_TRUE(WriteFile(folder / "xdg-open", "#!/bin/sh\nprintf %s \"$1\" > " + opened.string() + ".part\nmv " +
                                                   opened.string() + ".part " + opened.string() + "\n"));
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    // Copied, because setenv may invalidate the pointer that getenv returned.
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder.GetPath().string() + ":" + path).c_str(), 1);

    Machine machine;
    for (const char* address : { "", "http://example.org", "file:///etc/passwd", "--help", "https://example.org/a b",
                                 "https://example.org/`id`", "https://example.org/\n", "javascript:alert(1)//https://" })
        EXPECT_FALSE(machine.OpenAddress(address)) << address;

    // The & and $(id) must arrive unchanged, which they wouldn't if a shell read the address.
    const std::string address = "https://example.org/rules?a=1&b=$(id)";
    EXPECT_TRUE(machine.OpenAddress(address));
    // The program may still be running after OpenAddress returns, so wait for up to about 5 s.
    for (int i = 0; i < 5000 && !std::filesystem::exists(opened); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(ReadTextFile(opened), address);
    setenv("PATH", path.c_str(), 1);
}
