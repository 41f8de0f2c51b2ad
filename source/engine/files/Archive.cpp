/*
 * Packs files into zip archives in memory and unpacks them again, using libzip. PackFolder loads
 * the files and hands them to PackArchive, and UnpackArchive writes only after ReadArchive has
 * accepted the whole archive. Paths must pass JoinInside in both directions. Most of the care goes
 * into ownership: libzip takes over a source only when a call succeeds, and it reads borrowed
 * memory later than the call that names it.
 */
#include "engine/files/Archive.h"

#include "engine/Log.h"

#include <algorithm>
#include <fmt/format.h>
#include <zip.h>

namespace
{
constexpr zip_uint32_t BestCompression = 9;

// One deleter for three kinds of handle; the pointer's type picks the function. An archive is
// discarded, not closed, so leaving a function early never writes a half-made one.
struct Discard
{
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
    void operator()(zip_source_t* source) const { zip_source_free(source); }
};
using Archive = std::unique_ptr<zip_t, Discard>;
using Entry   = std::unique_ptr<zip_file_t, Discard>;
using Source  = std::unique_ptr<zip_source_t, Discard>;

std::optional<Bytes> NotPacked(const std::string& reason)
{
    Log::Error(fmt::format("Can't pack an archive: {}. Nothing is packed.", reason));
    return std::nullopt;
}

bool Add(zip_t* archive, const ArchivedFile& file)
{
    // The 0 means that libzip neither copies nor frees the content. It is read only in zip_close,
    // so the file must live and stay unchanged until then.
    zip_source_t* content = zip_source_buffer(archive, file.content.data(), file.content.size(), 0);
    if (!content)
        return false;
    // On success the archive owns the source; on failure it is still ours and has to be freed.
    // With the overwrite flag, a path that comes twice keeps only its later content.
    const zip_int64_t index = zip_file_add(archive, file.path.c_str(), content, ZIP_FL_ENC_UTF_8 | ZIP_FL_OVERWRITE);
    if (index < 0)
    {
        zip_source_free(content);
        return false;
    }
    // The date holds the years since 1980 from bit 9, the month from bit 5 and the day below: 1 <<
    // 5 | 1 = 33 is 1 January 1980. A real date would make equal files give different bytes.
    const auto place = static_cast<zip_uint64_t>(index);
    return zip_file_set_dostime(archive, place, 0, 1 << 5 | 1, 0) == 0 &&  // always the format's first day
           zip_set_file_compression(archive, place, ZIP_CM_DEFLATE, BestCompression) == 0;
}

// The bytes must outlive the archive.
Archive Open(BytesView bytes)
{
    zip_source_t* memory = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
    Archive       archive(zip_open_from_source(memory, ZIP_RDONLY | ZIP_CHECKCONS, nullptr));
    // A failed opening leaves the source with the caller; after a successful one the archive frees
    // it.
    if (!archive)
        zip_source_free(memory);
    return archive;
}

std::optional<Bytes> ReadAll(zip_source_t* source)
{
    zip_stat_t status;
    if (zip_source_stat(source, &status) != 0 || zip_source_open(source) != 0)
        return std::nullopt;
    Bytes             bytes(status.size);
    // A negative result for an error and a short read both differ from the expected size, so one
    // comparison catches them.
    const zip_int64_t length = zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    return length == static_cast<zip_int64_t>(bytes.size()) ? std::optional(std::move(bytes)) : std::nullopt;
}
}

std::optional<Bytes> PackArchive(std::span<const ArchivedFile> files)
{
    const Source memory(zip_source_buffer_create(nullptr, 0, 0, nullptr));
    Archive      archive(zip_open_from_source(memory.get(), ZIP_CREATE | ZIP_TRUNCATE, nullptr));
    if (!archive)
        return NotPacked("no memory");
    // The count of owners goes from one to two, one for `memory` and one for the archive. This
    // must follow the check above: if opening fails, the archive has taken nothing, and `memory`
    // alone frees the source.
    zip_source_keep(memory.get());  // so that it outlives the archive, which also frees it

    for (const ArchivedFile& file : files)
        if (!JoinInside("", file.path) || !Add(archive.get(), file))
            return NotPacked(fmt::format("\"{}\" can't be added", file.path));

    // Only here are the contents compressed and written to `memory`. Success also frees the
    // archive, so the pointer is released to avoid freeing it twice. After a failure it is still
    // valid, gives its message and is then discarded.
    if (zip_close(archive.get()) != 0)
        return NotPacked(zip_strerror(archive.get()));
    (void)archive.release();
    return ReadAll(memory.get());
}

std::optional<Bytes> PackFolder(const std::filesystem::path& folder, Subfolders subfolders)
{
    std::vector<ArchivedFile> files;
    for (std::string& path : ListFiles(folder, subfolders))
    {
        std::optional<Bytes> content = ReadFile(folder / path);
        if (!content)
            return NotPacked(fmt::format("{} can't be read", (folder / path).string()));
        // The path is moved only now, since the message above still needs it. All contents are
        // kept together because PackArchive borrows them until it has finished.
        files.push_back({ std::move(path), std::move(*content) });
    }
    return PackArchive(files);
}

std::optional<std::vector<ArchivedFile>> ReadArchive(BytesView bytes, ArchiveLimits limits, std::string* problem)
{
    const auto refuse = [problem](std::string reason) -> std::optional<std::vector<ArchivedFile>> {
        if (problem)
            *problem = std::move(reason);
        else
            Log::Error("An archive is refused: " + reason + ". None of it is used.");
        return std::nullopt;
    };
    if (bytes.empty())  // the library treats it as an archive without files
        return refuse("it is empty");

    const Archive archive = Open(bytes);
    if (!archive)
        return refuse("it is damaged or no zip archive");

    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive.get(), 0));
    if (count > limits.files)
        return refuse(fmt::format("it has {} files, more than {}", count, limits.files));

    std::vector<ArchivedFile> files;
    // Counting down can't overflow as a sum of forged sizes could. With a limit of 100 bytes, a
    // file of 60 leaves 40, and a second one of 60 is refused before memory is reserved for it.
    std::uint64_t             left = limits.bytes;
    for (zip_uint64_t i = 0; i < count; ++i)
    {
        zip_stat_t status;
        if (zip_stat_index(archive.get(), i, 0, &status) != 0)
            return refuse("an entry is damaged");
        const std::string_view path = status.name;
        if (path.ends_with('/') && JoinInside("", path.substr(0, path.size() - 1)))
            continue;  // a folder's own entry; folders are created with their files
        if (!JoinInside("", path))
            return refuse(fmt::format("\"{}\" would leave its folder", path));
        if (status.size > left)
            return refuse(fmt::format("it unpacks to more than {} bytes", limits.bytes));
        left -= status.size;

        // An entry with more data than its header says is cut, and then has a wrong checksum.
        ArchivedFile file{ std::string(path), Bytes(status.size) };
        const Entry  entry(zip_fopen_index(archive.get(), i, 0));
        std::byte    beyond;
        // The read of one more byte is needed even for a file of the right size: libzip compares
        // the checksum when it reaches the end of the data. It gives 0 for a good end, 1 for
        // surplus data and -1 for an error.
        if (!entry || zip_fread(entry.get(), file.content.data(), status.size) != static_cast<zip_int64_t>(status.size) ||
            zip_fread(entry.get(), &beyond, 1) != 0)
            return refuse(fmt::format("\"{}\" is damaged or locked", path));
        files.push_back(std::move(file));
    }
    return files;
}

std::uint64_t GetUnpackedBytes(BytesView bytes)
{
    constexpr std::uint64_t Most = std::numeric_limits<std::uint64_t>::max();

    // An archive that can't be opened counts as one without entries, which gives 0. Neither paths
    // nor limits are checked here, so ReadArchive may still refuse what has a size.
    const Archive archive = Open(bytes);
    const auto    count   = static_cast<zip_uint64_t>(archive ? zip_get_num_entries(archive.get(), 0) : 0);
    std::uint64_t total   = 0;
    for (zip_uint64_t i = 0; i < count; ++i)
        if (zip_stat_t status; zip_stat_index(archive.get(), i, 0, &status) == 0)
            total += std::min(status.size, Most - total);  // forged sizes may add up to more than fits
    return total;
}

bool UnpackArchive(BytesView archive, const std::filesystem::path& folder, ArchiveLimits limits)
{
    const std::optional<std::vector<ArchivedFile>> files = ReadArchive(archive, limits);
    // Stops at the first file that can't be written; those written before it remain in the folder.
    return files && std::all_of(files->begin(), files->end(), [&](const ArchivedFile& file) {
               return WriteFile(folder / file.path, BytesView(file.content));
           });
}
