#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

enum class DocumentOperationType { Set = 0, Delete = 1, Update = 2 };

// How often a save document has changed. Counters never fall, or an old save would look like a new one.
struct strucrDocumentStatus
{
    std::uint64_t         versionNumber         = 0;
    DocumentOperationType documentOperationType = DocumentOperationType::Set;

    // On this device only: the cloud's number when both were last the same, the one that was last sent there, and a checksum of what
    // was the same.
    std::uint64_t synchronisedNumber = 0;
    std::uint64_t sentNumber         = 0;
    std::string   synchronisedContent;
};

// The counters of all save documents, by their names.
struct UserProgressIndicatorData
{
    std::string                                 userID;  // the account with which they were last synchronised
    std::map<std::string, strucrDocumentStatus> vesrsionData;

    void Count(const std::string& document, DocumentOperationType operation);
    // By what stands in it now: a game that was killed has not counted its last save, and saving the same again is no change.
    void CountByContent(const std::string& document, const std::string& content);
    // To another account, all that is here is new.
    void MeetAccount(const std::string& account);
};

// What has to move, so that device and cloud are the same.
struct ProgressComparison
{
    std::vector<std::string> uploads, downloads;
    std::vector<std::string> contested;  // changed on both sides: the player has to choose one side as a whole

    bool GetIsSame() const { return uploads.empty() && downloads.empty() && contested.empty(); }
};

ProgressComparison CompareProgress(const UserProgressIndicatorData&                   device,
                                   const std::map<std::string, strucrDocumentStatus>& cloud);

// The number under which a document goes to the cloud: higher than both sides' and, by its last digits, this sending's own. So a
// device whose answer was lost on the way sees later that its documents have arrived.
std::uint64_t MakeCloudNumber(std::uint64_t here, std::uint64_t there, std::uint16_t sending);
