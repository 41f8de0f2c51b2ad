#pragma once

#include <string>

struct curl_slist;

// What Http.cpp and WebSocket.cpp share. A transfer is the library's CURL.
struct FreeCurl
{
    void operator()(void* transfer) const;
    void operator()(curl_slist* list) const;
};

// With a pinned key, only that key counts; without one, the certificate authorities of this machine.
void SetServer(void* transfer, const std::string& address, const std::string& pinnedKey);
