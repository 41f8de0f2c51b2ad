/*
 * Runs a table of argument lists through ReadCommandLine and compares the problem text that comes
 * back, word for word, so a changed message must be changed here as well.
 */
#include "app/CommandLine.h"

#include <gtest/gtest.h>

TEST(CommandLine, SaysWhatIsWrongWithASwitch)
{
    struct Case
    {
        std::vector<const char*> arguments;
        const char*              problem;
    };
    const Case cases[] = {
        { { "--headless", "--size", "640x360", "--seed", "18446744073709551615" }, "" },
        { { "--ofscreen" }, "There is no switch --ofscreen; --help lists them." },
        { { "--fast", "--seed" }, "--seed needs a NUMBER behind it." },
        { { "--seed", "12a" }, "--seed needs a NUMBER, and \"12a\" is none." },
        { { "--size", "1280" }, "--size needs a WIDTHxHEIGHT, and \"1280\" is none." },
        { { "--size", "1280x-720" }, "--size needs a WIDTHxHEIGHT, and \"1280x-720\" is none." },
        { { "--server", "https://cricket.example:8017#AbC=" }, "" },
        { { "--server", "http://127.0.0.1:8017/" }, "" },
        { { "--server", "http://cricket.example" }, "--server needs a URL, and \"http://cricket.example\" is none." },
        { { "--server", "http://localhost.example" }, "--server needs a URL, and \"http://localhost.example\" is none." },
        { { "--link", "https://cricket.example/invite/k3p7wd" }, "" },
        { { "ardentia://invite/k3p7wd" }, "" },
        { { "ardentia://saves/k3p7wd" }, "There is no switch ardentia://saves/k3p7wd; --help lists them." },
        { { "--size", "99999x720" }, "--size needs a WIDTHxHEIGHT, and \"99999x720\" is none." },
    };
    for (const Case& c : cases)
        EXPECT_EQ(ReadCommandLine(c.arguments).problem, c.problem);
}
