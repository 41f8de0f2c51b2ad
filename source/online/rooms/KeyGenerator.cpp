/*
 * Makes random codes: the letters are put in an order that a seed can decide, then random bytes
 * pick from them.
 */
#include "online/rooms/KeyGenerator.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/files/Crypto.h"

std::string KeyGenerator::GenerateRandomKey(int size, int seed)
{
    if (size < 0)
    {
        Log::Error("[GenerateRandomKey] unable to generate a unique key  ex: the size is negative");
        return "na";
    }
    std::string letters = "qazxswedvfrtgbnhyujmkilop7538964120";
    Random      random(seed == NoSeed ? static_cast<std::uint64_t>(Random::Other().Int(0, 1 << 30))
                                      : static_cast<std::uint64_t>(seed));
    std::ranges::stable_partition(letters, [&random](char) { return random.Int(0, 2) == 1; });

    std::string key;
    // Zero bytes are skipped, so a round can fall short: for size 6, one zero leaves 5 letters,
    // and the next round asks for 1 byte.
    while (std::ssize(key) < size)
        for (const std::byte byte : Crypto::RandomBytes(static_cast<std::size_t>(size) - key.size()))
            if (byte != std::byte{})
                key += letters[std::to_integer<std::size_t>(byte) % letters.size()];
    return key;
}
