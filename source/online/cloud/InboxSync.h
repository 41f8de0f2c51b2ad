#pragma once

#include "core/singletons/Manager.h"

#include <string>
#include <vector>

struct BackendAnswer;

// Fetches the player's personal messages for the inbox, and removes from the server those that he has claimed or deleted.
class InboxSync : public Manager<InboxSync>
{
    REFLECTED(InboxSync);

public:
    void GetAllPersonalMessages();

protected:
    void OnCreate() override;

private:
    void TakeMessages(const BackendAnswer& answer);
    void DeleteFromServer(const std::vector<std::string>& ids);
};
