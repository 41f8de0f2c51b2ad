/*
 * Writes routing tables in the form of Linux's /proc/net into a temporary folder and checks what
 * Network concludes from them. Each case replaces both files and calls Update, and one Network
 * lives through all cases, so the number of changes depends on their order.
 */
#include "engine/net/Network.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"

#include <gtest/gtest.h>

TEST(Network, TellsHowTheSystemReachesTheWorld)
{
    const std::string title = "Iface\tDestination\tGateway \tFlags\tRefCnt\tUse\tMetric\tMask\t\tMTU\tWindow\tIRTT\n";
    // Addresses are hexadecimal with the lowest byte first: 0002A8C0 is 192.168.2.0. A way out
    // needs the destination 00000000 and a gateway.
    const std::string home  = "wlan0\t0002A8C0\t00000000\t0001\t0\t0\t600\t00FFFFFF\t0\t0\t0\n";
    const std::string zeros(32, '0');

    struct Case
    {
        const char*  what;
        std::string  routes;
        std::string  routes6;
        Reachability reachability;
    };
    const Case cases[] = {
        { "only the local network", title + home, "", Reachability::None },
        { "through the house", title + home + "wlan0\t00000000\t0102A8C0\t0003\t0\t0\t600\t00000000\t0\t0\t0\n", "",
          Reachability::Local },
        { "the cable is out", title,
          zeros + " 00 " + zeros + " 00 " + zeros + " ffffffff 00000001 00000000 00200200       lo\n", Reachability::None },
        { "a telephone network", title,
          zeros + " 00 " + zeros + " 00 fe800000000000000000000000000001 00000400 00000001 00000000 00000003  wwan0\n",
          Reachability::Mobile },
    };

    const TemporaryFolder folder;
    Network               network(folder.GetPath());
    int                   changes = 0;
    network.OnChanged.Add(&changes, [&](Reachability) { ++changes; });
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        ASSERT_TRUE(WriteFile(folder / "route", c.routes) && WriteFile(folder / "ipv6_route", c.routes6));
        network.Update(1);
        EXPECT_EQ(network.GetReachability(), c.reachability);
    }
    // The first None is no change. Local, None and Mobile are the three.
    EXPECT_EQ(changes, 3);

    // The files still describe the telephone network, so the pretended state must win over them in
    // Update.
    network.Pretend(Reachability::None);
    network.Update(1);
    EXPECT_EQ(network.GetReachability(), Reachability::None);
    EXPECT_EQ(changes, 4);
}
