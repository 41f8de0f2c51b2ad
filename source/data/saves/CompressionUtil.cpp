/*
 * Packs a folder's files into one archive and unpacks it again, with the engine's archive
 * functions doing the real work.
 */
#include "data/saves/CompressionUtil.h"

#include "engine/Log.h"
#include "engine/files/Archive.h"
#include "engine/time/MainThread.h"

void CompressionUtil::CompressDirectory(const std::filesystem::path& folder, const std::filesystem::path& archive,
                                        std::function<void(bool isPacked)> onEnd)
{
    // With no files, PackFolder and WriteFile are both skipped, so an existing archive stays as it
    // was.
    const std::optional<Bytes> packed   = ListFiles(folder).empty() ? std::nullopt : PackFolder(folder);
    const bool                 isPacked = packed && WriteFile(archive, *packed);
    MainThread::Post([isPacked, onEnd = std::move(onEnd)] { onEnd(isPacked); });
}

bool CompressionUtil::UnZipFile(const std::filesystem::path& archive, const std::filesystem::path& folder)
{
    const std::optional<Bytes> packed = ReadFile(archive);
    if (!packed)
        Log::Error("There is no archive " + archive.string() + ". Nothing is unpacked.");
    // A missing archive never reaches UnpackArchive.
    return packed && UnpackArchive(*packed, folder);
}
