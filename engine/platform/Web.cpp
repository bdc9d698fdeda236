#include "engine/platform/Web.h"
#include <curl/curl.h>

struct WebClient::Transfer {
    Reply<std::string> reply;
    std::string body, form;
    size_t mostBytes;

    static size_t Receive(char* data, size_t, size_t size, void* self)
    {
        auto& transfer = *static_cast<Transfer*>(self);
        if (transfer.body.size() + size > transfer.mostBytes)
            return 0; // ends it
        transfer.body.append(data, size);
        return size;
    }
};

WebClient::WebClient(Requests& requests)
    : m_Requests(requests)
{
}

WebClient::~WebClient()
{
    for (auto& [handle, transfer] : m_Transfers) {
        curl_multi_remove_handle(m_Multi, handle);
        curl_easy_cleanup(handle);
    }
    if (m_Multi)
        curl_multi_cleanup(m_Multi);
}

Reply<std::string> WebClient::Send(const WebRequest& request)
{
    if (!m_Multi) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_Multi = curl_multi_init();
        curl_multi_setopt(m_Multi, CURLMOPT_MAX_HOST_CONNECTIONS, 6L);
    }
    auto reply = Reply<std::string>::Open(m_Requests, { .limit = request.limit + 1 });
    auto transfer = std::make_unique<Transfer>(Transfer { .reply = reply, .mostBytes = request.mostBytes });
    CURL* handle = curl_easy_init();
    auto escape = [&](const std::string& text) {
        std::unique_ptr<char, void (*)(void*)> escaped(
            curl_easy_escape(handle, text.data(), int(text.size())), curl_free);
        return std::string(escaped ? escaped.get() : "");
    };
    for (const auto& [name, value] : request.form)
        transfer->form += (transfer->form.empty() ? "" : "&") + escape(name) + "=" + escape(value);

    curl_easy_setopt(handle, CURLOPT_URL, request.address.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "https,http");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(request.limit * 1000));
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    if (!transfer->form.empty())
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, transfer->form.c_str());
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
    curl_multi_add_handle(m_Multi, handle);
    m_Transfers[handle] = std::move(transfer);
    return reply;
}

void WebClient::Work()
{
    if (m_Transfers.empty())
        return;
    int running = 0, left = 0;
    curl_multi_perform(m_Multi, &running);
    while (CURLMsg* message = curl_multi_info_read(m_Multi, &left)) {
        if (message->msg != CURLMSG_DONE)
            continue;
        CURL* handle = message->easy_handle;
        bool good = message->data.result == CURLE_OK;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        auto ended = m_Transfers.extract(handle);
        auto& transfer = *ended.mapped();
        if (good && status >= 200 && status < 300)
            transfer.reply.Give({ Outcome::Found, std::move(transfer.body) });
        else
            transfer.reply.Give({ good && (status == 404 || status == 410) ? Outcome::Absent : Outcome::Failed });
        curl_multi_remove_handle(m_Multi, handle);
        curl_easy_cleanup(handle);
    }
}
