/*
 * Takes data through hashes, encryption, Base64, archives and pictures, and checks both the way
 * back and the refusal of bad input. Results are compared with known answers or with the original
 * bytes. Damaged input must yield no value, and a refused archive must leave no file behind.
 */
#include "engine/files/Archive.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/files/Pictures.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

namespace
{
// Bytes that count up from first: Filled<16>(16) gives 0x10, 0x11 and so on up to 0x1f.
template <std::size_t Size>
std::array<std::byte, Size> Filled(std::uint8_t first)
{
    std::array<std::byte, Size> bytes;
    for (std::size_t i = 0; i < Size; ++i)
        bytes[i] = static_cast<std::byte>(first + i);
    return bytes;
}

Bytes ToBytes(std::string_view text)
{
    const BytesView view = AsBytes(text);
    return { view.begin(), view.end() };
}
}

// Known answers, because files of other programs and of older versions must stay readable.
TEST(Crypto, ComputesWhatEverybodyComputes)
{
    EXPECT_EQ(ToHex(Crypto::Md5(AsBytes("abc"))), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Crypto::Sha256(AsBytes("abc"))), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // openssl enc -aes-128-cbc -K 000102..0f -iv 101112..1f
    EXPECT_EQ(ToHex(Crypto::Encrypt(AsBytes("howzat"), Filled<16>(0), Filled<16>(16))),
              "101112131415161718191a1b1c1d1e1fcb0b00ce9f91325f0642ad6c0a72bcbd");
}

TEST(Crypto, ReadsBackOnlyWithTheKey)
{
    const Crypto::Block key       = Filled<16>(0);
    const Bytes         encrypted = Crypto::Encrypt(AsBytes("howzat"), key);
    // Without a given start block each call picks a new one, so the same text never looks the same
    // twice here.
    EXPECT_NE(encrypted, Crypto::Encrypt(AsBytes("howzat"), key));
    EXPECT_EQ(Crypto::Decrypt(encrypted, key), ToBytes("howzat"));
    // Only unequal, not refused: with a wrong key the padding can be valid by chance, and then the
    // result is some other bytes.
    EXPECT_NE(Crypto::Decrypt(encrypted, Filled<16>(1)), ToBytes("howzat"));
    // The start block and one block of text take 16 + 16 = 32 bytes, so 31 can't be whole.
    EXPECT_EQ(Crypto::Decrypt(BytesView(encrypted).first(31), key), std::nullopt);
    EXPECT_EQ(Crypto::Decrypt(Crypto::Encrypt({}, key), key), Bytes());
}

TEST(Encoding, Base64RefusesWhatItWouldNotWrite)
{
    // Lengths from 0 to 3 go through each amount of padding.
    for (const char* text : { "", "f", "fo", "foo", "\xFF\xFE" })
        EXPECT_EQ(FromBase64(ToBase64(AsBytes(text))), ToBytes(text));
    // Missing or surplus padding, white space, text after the padding and foreign characters.
    // "Z===" holds just 6 bits, too few for a byte.
    for (const char* text : { "Zg", "Zg=", "Zg===", "Z===", "Zm9v\n", " Zm9", "Zg==Zg==", "Z=g=", "Zm9$" })
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
}

TEST(Archive, BringsAFolderBackByteForByte)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "saves/profile.dat", std::string(100'000, 'x')));
    ASSERT_TRUE(WriteFile(folder / "saves/old/empty.dat", ""));

    const std::optional<Bytes> archive = PackFolder(folder / "saves", Subfolders::Include);
    ASSERT_TRUE(archive);
    // 100,000 equal bytes in under 1000, so the content must really be compressed.
    EXPECT_LT(archive->size(), 1000u);
    // Packing again gives the same bytes, so nothing that changes between two calls may get into
    // an archive.
    EXPECT_EQ(archive, PackFolder(folder / "saves", Subfolders::Include));
    ASSERT_TRUE(UnpackArchive(*archive, folder / "copy"));
    EXPECT_EQ(ReadFile(folder / "copy/profile.dat"), ReadFile(folder / "saves/profile.dat"));
    EXPECT_EQ(ReadTextFile(folder / "copy/old/empty.dat"), "");
}

TEST(Archive, HostileOnesWriteNothing)
{
    const ExpectedError refusedArchive("An archive is refused");

    // The harmless first file would be left on disk if unpacking wrote files before all of them
    // had been checked.
    const auto pack = [](const char* path, std::size_t size = 10) {
        const ArchivedFile files[] = { { "a.dat", ToBytes("fine") }, { path, Bytes(size) } };
        return PackArchive(files).value();
    };
    // Replaces each occurrence of a path inside a finished archive. Both texts must be equally
    // long, or the positions in the archive would shift; and the new one must not contain the old,
    // as the search goes on from the same place.
    const auto rename = [](Bytes archive, std::string_view from, std::string_view to) {
        for (auto i = archive.begin();;)
        {
            i = std::search(i, archive.end(), AsBytes(from).begin(), AsBytes(from).end());
            if (i == archive.end())
                return archive;
            std::copy_n(AsBytes(to).begin(), to.size(), i);
        }
    };
    Bytes damaged = pack("b.dat");
    damaged[36] ^= std::byte(0xFF);  // in the first file's content

    struct Case
    {
        const char* what;
        Bytes       archive;
    };
    const Case cases[] = {
        { "leaves the folder", rename(pack("aa/b.dat"), "aa/b.dat", "../b.dat") },
        { "absolute", rename(pack("aaaa"), "aaaa", "/tmp") },
        { "a bomb", pack("b.dat", 2'000'000) },
        { "damaged", damaged },
        { "cut short", Bytes(60) },
        { "nothing", {} },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        const TemporaryFolder folder;
        // The bomb unpacks to 2,000,000 bytes, twice what is allowed here.
        EXPECT_FALSE(UnpackArchive(c.archive, folder / "in", { .bytes = 1'000'000 }));
        // Lists the folder around "in", because "../b.dat" would land beside it.
        EXPECT_EQ(ListFiles(folder.GetPath(), Subfolders::Include), std::vector<std::string>());
    }
}

TEST(Pictures, AreReadWholeOrNotAtAll)
{
    const ExpectedError provoked("A picture is damaged");
    ImageData           image(40, 30);
    // Each fourth byte is alpha, fully opaque; the others rise slowly from 0 to 119, which a JPEG
    // can keep fairly well.
    for (std::size_t i = 0; i < image.pixels.size(); ++i)
        image.pixels[i] = static_cast<std::uint8_t>(i % 4 == 3 ? 255 : i / 40);

    const Bytes png  = WritePng(image);
    const Bytes jpeg = WriteJpeg(image);
    EXPECT_EQ(ReadPicture(png).value().pixels, image.pixels);

    const ImageData similar = ReadPicture(jpeg).value();
    ASSERT_EQ(similar.width, 40);
    // JPEG loses detail, so the value may be off by up to 16. The original here is byte (15 × 40 +
    // 20) × 4 = 2480, and 2480 / 40 = 62.
    EXPECT_NEAR(*similar.At(20, 15), *image.At(20, 15), 16);

    Bytes huge = png;
    // The width then claims to be 0x7F0028, or 8,323,112 pixels, while the data still holds 40 a
    // row.
    huge[17]   = std::byte(0x7F);  // the second byte of the width
    for (const BytesView bytes : { BytesView(png).first(png.size() / 2), BytesView(jpeg).first(jpeg.size() / 2),
                                   BytesView(jpeg).first(2), BytesView(huge), AsBytes("GIF89a"), BytesView() })
        EXPECT_FALSE(ReadPicture(bytes));
}
