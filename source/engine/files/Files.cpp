/*
 * Reads whole files, replaces them in one step, and lists, moves and checks names, on top of POSIX
 * calls. Reading goes through ReadInto, which tells a missing file from one that can't be read;
 * ReadWhole turns that status into a value or none. Writing goes to a uniquely named file beside
 * the target, which is renamed over it once its bytes are flushed. The ending of those names ties
 * the functions together: ListFiles skips it, and RemoveUnfinishedFiles looks for it.
 */
#include "engine/files/Files.h"

#include "engine/Log.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace
{
constexpr std::string_view UnfinishedEnding  = ".unfinished";
constexpr std::size_t      LongestNameLength = 200;  // file systems allow 255 bytes, including the endings that are added here
constexpr std::uint64_t    LargestWholeFile  = std::uint64_t{ 1 } << 30;

// An open file that is closed at the end of its scope.
class OpenFile
{
public:
    OpenFile(const std::filesystem::path& file, int flags, mode_t mode = 0666)
        : m_Descriptor(open(file.c_str(), flags | O_CLOEXEC, mode))
    {}
    // The result is lost here, so a writer that must know about errors calls Close itself first.
    ~OpenFile() { Close(); }
    OpenFile(const OpenFile&)            = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    explicit operator bool() const { return m_Descriptor >= 0; }
    int      Get() const { return m_Descriptor; }

    // Some file systems only report a full disk when closing.
    bool Close() { return m_Descriptor < 0 || close(std::exchange(m_Descriptor, -1)) == 0; }

private:
    // Negative if opening failed or after Close. Close resets it before the system call, so the
    // destructor can't close the same number again after another file has got it.
    int m_Descriptor;
};

// After a failed read, the content still has its full size, so callers must look at the status
// before they use it.
template <class Container>
FileContent::Status ReadInto(Container& content, const std::filesystem::path& file, std::uint64_t largestBytes)
{
    using Status      = FileContent::Status;
    const auto refuse = [&file](Status status, std::string_view reason) {
        Log::Error(fmt::format("Can't read {}: {}. The game goes on without it.", file.string(), reason));
        return status;
    };

    // O_NONBLOCK, because opening a pipe would otherwise wait for a writer forever.
    const OpenFile input(file, O_RDONLY | O_NONBLOCK);
    // ENOTDIR means that a part of the path is a file, so the wanted file can't exist either.
    if (!input && (errno == ENOENT || errno == ENOTDIR))
        return Status::Missing;
    struct stat status = {};
    if (!input || fstat(input.Get(), &status) != 0)
        return refuse(Status::Unreadable, std::strerror(errno));
    if (!S_ISREG(status.st_mode))
        return refuse(Status::Unfit, "it is no plain file");
    // Checked before the resize below, so that a huge file costs no memory.
    if (static_cast<std::uint64_t>(status.st_size) > largestBytes)
        return refuse(Status::Unfit, fmt::format("its {} bytes are more than {}", status.st_size, largestBytes));

    std::size_t length = 0;
    content.resize(static_cast<std::size_t>(status.st_size));
    while (length < content.size())
    {
        // One call may deliver less than asked for: of 10 bytes perhaps 6, and the next call asks
        // for 4 at position 6. The size is fixed before the loop, so bytes appended meanwhile
        // aren't read.
        const ssize_t count = read(input.Get(), content.data() + length, content.size() - length);
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return refuse(Status::Unreadable, std::strerror(errno));
        if (count == 0)  // the file has become shorter meanwhile
            break;
        length += static_cast<std::size_t>(count);
    }
    content.resize(length);
    return Status::Read;
}

template <class Container>
std::optional<Container> ReadWhole(const std::filesystem::path& file)
{
    std::optional<Container> content(std::in_place);
    if (ReadInto(*content, file, LargestWholeFile) != FileContent::Status::Read)
        content.reset();
    return content;
}

// On false, errno still holds the reason, which WriteFile reports.
bool WriteAll(int descriptor, BytesView bytes)
{
    while (!bytes.empty())
    {
        const ssize_t count = write(descriptor, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return false;
        bytes = bytes.subspan(static_cast<std::size_t>(count));
    }
    return true;
}

// Unique, because two copies of the game, and two threads, may write the same file at once.
std::filesystem::path UnfinishedNameFor(const std::filesystem::path& file)
{
    static std::atomic<int> s_Count = 0;
    // In process 4711, "a.json" may become "a.json.4711-3.unfinished". GetIsUnfinished depends on
    // this pattern, so change both together.
    return fmt::format("{}.{}-{}{}", file.string(), getpid(), ++s_Count, UnfinishedEnding);
}

// Only accepts names from UnfinishedNameFor, because the folder may contain other files.
bool GetIsUnfinished(const std::filesystem::path& file)
{
    // For "a.json.4711-3.unfinished", the stem is "a.json.4711-3" and its extension ".4711-3". A
    // file such as "notes.unfinished" has no numbers there and is left alone.
    const std::string numbers = file.stem().extension().string();
    return file.extension() == UnfinishedEnding && numbers.find('-') != std::string::npos &&
           numbers.find_first_not_of(".-0123456789") == std::string::npos;
}
}

std::optional<Bytes> ReadFile(const std::filesystem::path& file)
{
    return ReadWhole<Bytes>(file);
}

std::optional<std::string> ReadTextFile(const std::filesystem::path& file)
{
    return ReadWhole<std::string>(file);
}

FileContent TryReadFile(const std::filesystem::path& file, std::uint64_t largestBytes)
{
    FileContent content;
    content.status = ReadInto(content.bytes, file, largestBytes);
    return content;
}

bool WriteFile(const std::filesystem::path& file, BytesView bytes, Readers readers)
{
    std::error_code ignored;  // if it fails, opening the file reports a better reason
    if (file.has_parent_path())
        std::filesystem::create_directories(file.parent_path(), ignored);

    // In the same folder as the target, because rename can't cross file systems.
    const std::filesystem::path unfinished = UnfinishedNameFor(file);
    if (readers == Readers::Owner)
        unlink(unfinished.c_str());  // a file left by a killed run would keep its permissions
    // The mode counts only when the file is created, less the bits of the umask: 0666 with a umask
    // of 022 gives 0644. The rename carries these permissions over to the target.
    OpenFile   output(unfinished, O_WRONLY | O_CREAT | O_TRUNC, readers == Readers::Owner ? 0600 : 0666);
    // fsync must succeed before the rename, or a power cut could leave the final name with missing
    // bytes.
    const bool isWritten = output && WriteAll(output.Get(), bytes) && fsync(output.Get()) == 0 && output.Close();
    if (isWritten && std::rename(unfinished.c_str(), file.c_str()) == 0)
        return true;

    // Taken before unlink, which may change errno.
    const int reason = errno;
    unlink(unfinished.c_str());
    Log::Error(fmt::format("Can't write {}: {}. What was there before is kept.", file.string(), std::strerror(reason)));
    return false;
}

bool WriteFile(const std::filesystem::path& file, std::string_view text, Readers readers)
{
    return WriteFile(file, AsBytes(text), readers);
}

void RemoveUnfinishedFiles(const std::filesystem::path& folder)
{
    namespace fs = std::filesystem;

    std::error_code error;  // remaining files are tried again next time
    for (fs::recursive_directory_iterator i(folder, fs::directory_options::skip_permission_denied, error), end;
         !error && i != end; i.increment(error))
        if (GetIsUnfinished(i->path()))
            unlink(i->path().c_str());
}

std::optional<std::filesystem::path> MoveAside(const std::filesystem::path& file, const std::filesystem::path& wanted)
{
    std::error_code error;
    std::filesystem::create_directories(wanted.parent_path(), error);
    std::filesystem::path place = wanted;
    // Renaming would replace an existing file without asking, so this tries "a", "a2", "a3" until
    // one is free. symlink_status doesn't follow links, so a broken link also counts as taken.
    for (int number = 2; std::filesystem::exists(std::filesystem::symlink_status(place, error)); ++number)
        place = wanted.string() + std::to_string(number);

    std::filesystem::rename(file, place, error);
    if (!error)
        return place;
    Log::Error(fmt::format("Can't move {} aside: {}. It stays where it is.", file.string(), error.message()));
    return std::nullopt;
}

std::vector<std::string> ListFiles(const std::filesystem::path& folder, Subfolders subfolders)
{
    namespace fs = std::filesystem;

    std::vector<std::string> paths;
    std::error_code          error;
    for (fs::recursive_directory_iterator i(folder, error), end; !error && i != end; i.increment(error))
    {
        // Must be repeated for each entry, because moving on resets it.
        if (subfolders == Subfolders::Skip)
            i.disable_recursion_pending();
        std::error_code ignored;
        if (i->is_regular_file(ignored) && i->path().extension() != UnfinishedEnding)
            paths.push_back(i->path().lexically_relative(folder).generic_string());
    }
    // An error ends the loop early, and the paths found until then are still returned.
    if (error && error != std::errc::no_such_file_or_directory)
        Log::Error(fmt::format("Can't list all of {}: {}. The rest counts as missing.", folder.string(), error.message()));
    std::sort(paths.begin(), paths.end());
    return paths;
}

bool GetIsBareName(std::string_view name)
{
    // Without the cast, the bytes of UTF-8 letters are negative where char is signed, and would
    // count as control characters.
    const auto isUnsafe = [](char c) { return c == '/' || c == '\\' || c == ':' || static_cast<unsigned char>(c) < ' '; };
    return !name.empty() && name.size() <= LongestNameLength && name != "." && name != ".." &&
           std::none_of(name.begin(), name.end(), isUnsafe);
}

std::optional<std::filesystem::path> JoinInside(const std::filesystem::path& folder, std::string_view path)
{
    std::filesystem::path joined = folder;
    // With "<=", the loop also sees the empty name after a final '/', so "a/" is refused, like "",
    // "/a" and "a//b". For "a/b", start is 0, then 2, and 4 ends the loop.
    for (std::size_t start = 0; start <= path.size();)
    {
        const std::size_t      end  = std::min(path.find('/', start), path.size());
        const std::string_view name = path.substr(start, end - start);
        if (!GetIsBareName(name))
            return std::nullopt;
        joined /= name;
        start = end + 1;
    }
    return joined;
}
