#include "engine/net/Transfer.h"

#include <curl/curl.h>

void FreeCurl::operator()(void* transfer) const
{
    curl_easy_cleanup(transfer);
}

void FreeCurl::operator()(curl_slist* list) const
{
    curl_slist_free_all(list);
}

void SetServer(void* transfer, const std::string& address, const std::string& pinnedKey)
{
    curl_easy_setopt(transfer, CURLOPT_URL, address.c_str());
    // Proxies offer HTTP/2. It has no upgrade to a WebSocket, and when the device has changed its network, the library would go on
    // sending all requests down the one lost connection.
    curl_easy_setopt(transfer, CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(transfer, CURLOPT_QUICK_EXIT, 1L);  // don't wait for name servers when the game ends
    if (pinnedKey.empty())
        return;
    curl_easy_setopt(transfer, CURLOPT_PINNEDPUBLICKEY, ("sha256//" + pinnedKey).c_str());
    curl_easy_setopt(transfer, CURLOPT_SSL_VERIFYPEER, 0L);
    curl_easy_setopt(transfer, CURLOPT_SSL_VERIFYHOST, 0L);
}
