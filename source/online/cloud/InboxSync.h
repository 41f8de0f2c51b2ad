#pragma once

#include "core/singletons/Manager.h"

#include <string>
#include <vector>

struct BackendAnswer;

// Loads the player's personal messages into the inbox, and deletes those on the server that the player has claimed or deleted.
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
