#pragma once

#include "core/singletons/Manager.h"
#include "online/cloud/ProgressIndicator.h"

#include <functional>
#include <optional>

struct BackendAnswer;
enum class DocumentChange;

// Keeps the player's save documents in the cloud too. The device plays from its own files and never waits for the cloud; what
// another device has saved arrives at the next start. Nothing is sent before the cloud has been read once as a whole.
class CloudSave : public Manager<CloudSave>
{
    REFLECTED(CloudSave);

public:
    enum class Outcome {
        Done,       // device and cloud hold the same
        Contested,  // both have changed: ask the player, then TakeCloudProgress or KeepDeviceProgress
        Failed,     // nothing has changed here, and nothing is lost there
    };
    using Handler = std::function<void(Outcome outcome)>;

    // Before the game has read its documents: it may replace them.
    void Synchronise(Handler onDone);
    // The game begins without an answer. Nothing is replaced from now on.
    void StopWaiting();
    // The whole save, never a mixture of two.
    void TakeCloudProgress(Handler onDone);
    void KeepDeviceProgress(Handler onDone);

    // What has changed here since the last time, if that was long enough ago and the player's progress goes to the cloud at all.
    // With progress, everything at once, while the player waits.
    void UpdloadDataToServerWhilepLayingGame(bool showProgress = false, Handler onDone = {});
    // The same at once, for a player who leaves, after an upload that is still on its way. The answer may take a moment.
    void UploadNow(Handler onDone);

    // As if this device had never met the cloud.
    void ClearProgressIndicators();

    void UpdateLocalProgress(const std::string& document, DocumentOperationType operation);

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    struct Download;
    using Step = std::function<void(Handler onDone)>;

    bool               GetMayUpload() const;
    static std::string GetAccount();  // empty while nobody is signed in
    ProgressComparison Compare();
    void               OnDocumentChanged(const std::string& document, DocumentChange change);
    void               OnAccountChanged();
    void               OnQuitting();
    void               UploadArchive();
    void               CountDocuments();
    void               SaveIndicator();

    void ReadCloud(std::function<void(bool isRead)> onRead);
    bool TakeCounters(const BackendAnswer& answer);
    // Reads the cloud and takes the step; again if another device has saved in between.
    void Try(Step step, Handler onDone, int attempt = 0);
    void Move(const ProgressComparison& comparison, Handler onDone);
    void Upload(const std::vector<std::string>& documents, Handler onDone);
    void OnUploaded(const std::map<std::string, strucrDocumentStatus>& sent, const BackendAnswer& answer);
    void Fetch(std::shared_ptr<Download> download);
    void Apply(const Download& download);

    UserProgressIndicatorData                   m_Local;
    std::map<std::string, strucrDocumentStatus> m_Cloud;
    std::optional<std::int64_t>                 m_Revision;        // of the cloud; none before it was read as a whole
    int                                         m_Wait       = 0;  // numbers those who wait for an answer
    double                                      m_UploadedAt = 0;  // real seconds
    std::shared_ptr<const bool>                 m_Upload;  // the one on its way; none for an account that has changed since
    std::vector<Handler>                        m_AfterUpload;  // want another one then
    bool                                        m_HasUnsavedCount = false;
};
