/*
 * Converts between PNG or JPEG bytes and RGBA pixels in memory, with libpng and TurboJPEG.
 * ReadPicture chooses the reader by the first bytes. Both readers work in the same order: read the
 * header, check the size, allocate the image, and decode into it. Each failure while reading ends
 * in Damaged, which logs the reason and returns none, while the writers assert instead.
 */
#include "engine/files/Pictures.h"

#include "engine/Log.h"

#include <fmt/format.h>
#include <png.h>
#include <turbojpeg.h>

namespace
{
constexpr int LargestSide = 8192;  // 256 MB in memory

std::optional<ImageData> Damaged(const char* reason)
{
    Log::Error(fmt::format("A picture is damaged: {}. It counts as missing.", reason));
    return std::nullopt;
}

// Runs before the image is allocated, because a few damaged bytes can claim a gigantic size. PNG
// sizes above the range of int arrive here as negative numbers and are refused too.
bool GetIsSensible(int width, int height)
{
    return width > 0 && height > 0 && width <= LargestSide && height <= LargestSide;
}

std::optional<ImageData> ReadPng(BytesView bytes)
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    // Frees what libpng has allocated on every way out, including the early returns.
    const std::unique_ptr<png_image, decltype(&png_image_free)> owner(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()))
        return Damaged(png.message);
    if (!GetIsSensible(static_cast<int>(png.width), static_cast<int>(png.height)))
        return Damaged("its size makes no sense");

    // Reading the header has set the format of the file. Replacing it makes libpng convert grey,
    // palette and other pictures to four bytes per pixel, as the image needs.
    png.format = PNG_FORMAT_RGBA;
    ImageData image(static_cast<int>(png.width), static_cast<int>(png.height));
    // A row stride of 0 means rows without gaps.
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
        return Damaged(png.message);
    return image;
}

using JpegCodec = std::unique_ptr<void, decltype(&tjDestroy)>;

std::optional<ImageData> ReadJpeg(BytesView bytes)
{
    const JpegCodec codec(tjInitDecompress(), tjDestroy);
    const auto*     source = reinterpret_cast<const unsigned char*>(bytes.data());
    int             width  = 0;
    int             height = 0;
    int             subsampling;
    int             colours;
    if (tjDecompressHeader3(codec.get(), source, bytes.size(), &width, &height, &subsampling, &colours) != 0)
        return Damaged(tjGetErrorStr2(codec.get()));
    if (!GetIsSensible(width, height))
        return Damaged("its size makes no sense");

    ImageData image(width, height);
    // The pitch of 0 stands for width * 4 bytes per row. The library also reports a file that ends
    // early as an error, so half a picture isn't returned.
    if (tjDecompress2(codec.get(), source, bytes.size(), image.pixels.data(), width, 0, height, TJPF_RGBA, 0) != 0)
        return Damaged(tjGetErrorStr2(codec.get()));
    return image;
}
}

std::optional<ImageData> ReadPicture(BytesView bytes)
{
    const std::string_view text = AsText(bytes);
    if (text.starts_with("\x89PNG"))
        return ReadPng(bytes);
    if (text.starts_with("\xFF\xD8"))
        return ReadJpeg(bytes);
    return Damaged("it is neither PNG nor JPEG");
}

Bytes WritePng(const ImageData& image)
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width   = static_cast<png_uint_32>(image.width);
    png.height  = static_cast<png_uint_32>(image.height);
    png.format  = PNG_FORMAT_RGBA;

    // The macro gives an upper limit for this size and format. The call below takes it as the
    // capacity and replaces it with the length really used, to which the bytes are then cut.
    Bytes            bytes(PNG_IMAGE_PNG_SIZE_MAX(png));
    png_alloc_size_t size = bytes.size();
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, image.pixels.data(), 0, nullptr))
        size = 0;
    assert(size > 0 && "an empty picture can't be written");
    bytes.resize(size);
    return bytes;
}

Bytes WriteJpeg(const ImageData& image, int qualityPercent)
{
    const JpegCodec codec(tjInitCompress(), tjDestroy);
    Bytes           bytes(tjBufSize(image.width, image.height, TJSAMP_420));
    auto*           buffer = reinterpret_cast<unsigned char*>(bytes.data());
    unsigned long   size   = bytes.size();
    // TJFLAG_NOREALLOC, because the buffer belongs to the vector and the library must not replace
    // it. It is large enough only if tjBufSize got the same subsampling. RGBX skips the fourth
    // byte, the transparency.
    if (tjCompress2(codec.get(), image.pixels.data(), image.width, 0, image.height, TJPF_RGBX, &buffer, &size, TJSAMP_420,
                    qualityPercent, TJFLAG_NOREALLOC) != 0)
        size = 0;
    assert(size > 0 && "an empty picture can't be written");
    bytes.resize(size);
    return bytes;
}
