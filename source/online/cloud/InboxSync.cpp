#include "online/cloud/InboxSync.h"

#include "core/logging/LoggerUtil.h"
#include "economy/inbox/Inbox.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"

namespace
{
struct PersonalMessage
{
    std::string id;
    std::string Data;  // an InboxItem, as JSON
};

struct PersonalMessages
{
    std::vector<PersonalMessage> messages;
};

struct DeletedMessages
{
    std::vector<std::string> ids;
};
}

REFLECT(PersonalMessage)
{
    FIELD(id);
    FIELD(Data);
}
REFLECT(PersonalMessages)
{
    FIELD(messages);
}
REFLECT(DeletedMessages)
{
    FIELD(ids);
}
REFLECT(InboxSync)
{}

void InboxSync::OnCreate()
{
    Inbox::onPersonalMessageDone.Add(*this, [this](const std::string& id) { DeleteFromServer({ id }); });
}

void InboxSync::GetAllPersonalMessages()
{
    Backend::Instance().Get("/inbox", WhileAlive(*this, [this](const BackendAnswer& answer) { TakeMessages(answer); }));
}

void InboxSync::TakeMessages(const BackendAnswer& answer)
{
    const auto read = answer.Read<PersonalMessages>();
    if (!read)
    {
        // The inbox still has the messages that all players get.
        LoggerUtil::Log("The player's own messages didn't arrive: " + answer.problem);
        return Inbox::Instance().ReportUnread();
    }
    std::vector<InboxItem>   messages;
    std::vector<std::string> done;  // messages that were claimed or deleted here, while the server couldn't be reached
    for (const PersonalMessage& message : read->messages)
    {
        InboxItem          item;
        const TextProblems problems = ReadJson(message.Data, item);
        if (item.heading.empty() && item.body.empty())
        {
            Log::Warning("A message of the server can't be read and isn't shown: " + message.id);
            continue;
        }
        if (!problems.empty())
        {
            Log::Warning("A message is shown without its reward, which can't be read: " + ToText(problems, message.id));
            item.rewardList.clear();
        }
        item.documentID = message.id;
        if (Inbox::GetIsDone(item))
            done.push_back(message.id);
        messages.push_back(std::move(item));  // also these: the inbox hides them as long as the server keeps them
    }
    Inbox::Instance().SetPersonalMessages(std::move(messages));
    if (!done.empty())
        DeleteFromServer(done);
}

// Not before the cloud has the rewards: until then, the player's other device would find neither them nor the messages.
void InboxSync::DeleteFromServer(const std::vector<std::string>& ids)
{
    CloudSave::Instance().UploadNow([ids](CloudSave::Outcome outcome) {
        // If the player chooses another progress, he hasn't claimed them there yet. Otherwise the next start deletes them.
        if (outcome != CloudSave::Outcome::Done || !CloudSave::Instance().GetIsOwnProgress())
            return;
        Backend::Instance().Post("/inbox/delete", DeletedMessages{ ids }, [](const BackendAnswer& answer) {
            if (!answer.GetIsDone())
                Log::Warning("The server keeps deleted messages until the next start: " + answer.problem);
        });
    });
}
