#pragma once

#include <string>

struct curl_slist;

// Shared by Http.cpp and WebSocket.cpp. A transfer is the library's CURL object.
struct FreeCurl
{
    void operator()(void* transfer) const;
    void operator()(curl_slist* list) const;
};

// With a pinned key, only this key is accepted; otherwise the machine's certificate authorities decide.
void SetServer(void* transfer, const std::string& address, const std::string& pinnedKey);
