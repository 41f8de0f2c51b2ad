#include "engine/net/Http.h"

#include "engine/Attempt.h"
#include "engine/Words.h"
#include "engine/app/Engine.h"
#include "engine/net/ConductedNet.h"
#include "engine/net/Transfer.h"

#include <atomic>
#include <curl/curl.h>
#include <exception>
#include <fmt/format.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <thread>

using SteadyClock = std::chrono::steady_clock;

namespace
{
constexpr int         LongestPauseMs     = 50;  // the precision of time-outs
constexpr int         IdlePauseMs        = 60'000;
constexpr long        MostRedirects      = 10;
constexpr std::size_t MostHeaderBytes    = 200'000;
constexpr int         FirstErrorStatus   = 400;
constexpr auto        AlmostDoneProgress = 0.999f;

float SecondsSince(SteadyClock::time_point moment)
{
    return std::chrono::duration<float>(SteadyClock::now() - moment).count();
}

bool GetHasHeader(const HttpFields& headers, std::string_view name)
{
    return std::ranges::any_of(headers, [name](const auto& header) { return GetIsSameWord(header.first, name); });
}

// Values from servers and players must not add other headers.
bool GetIsOneLine(const HttpFields::value_type& header)
{
    return (header.first + header.second).find_first_of("\r\n") == std::string::npos;
}

std::string EscapeForForm(const std::string& text)
{
    const std::unique_ptr<char, decltype(&curl_free)> escaped(
        curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
    return escaped && !text.empty() ? escaped.get() : "";
}

curl_off_t Number(CURL* transfer, CURLINFO info)
{
    curl_off_t number = 0;
    curl_easy_getinfo(transfer, info, &number);
    return std::max<curl_off_t>(number, 0);  // -1 means unknown
}

// The system takes most of an upload at once. On a slow line nothing would seem to move then until the answer comes.
int KeepUnsentShort(void*, curl_socket_t socket, curlsocktype)
{
    constexpr int MostUnsentBytes = 32 * 1024;
    setsockopt(socket, IPPROTO_TCP, TCP_NOTSENT_LOWAT, &MostUnsentBytes, sizeof(MostUnsentBytes));
    return CURL_SOCKOPT_OK;
}
}

HttpRequest MakeFormPost(std::string address, const HttpFields& fields)
{
    std::string form;
    for (const auto& [name, value] : fields)
        form += (form.empty() ? "" : "&") + EscapeForForm(name) + '=' + EscapeForForm(value);

    HttpRequest request{ .address = std::move(address), .method = HttpMethod::Post };
    request.headers = { { "Content-Type", "application/x-www-form-urlencoded" } };
    request.body.assign(AsBytes(form).begin(), AsBytes(form).end());
    return request;
}

// A request in progress. The worker fills it in, and the main thread reads the answer when it is done.
struct Http::Running
{
    HttpId        id = HttpId::None;
    HttpRequest   request;
    AnswerHandler onAnswer;

    std::atomic<bool>  isAborted = false;
    std::atomic<bool>  isDone    = false;
    std::atomic<float> progress  = 0;
    HttpAnswer         answer;

    // Only used by the worker.
    std::unique_ptr<CURL, FreeCurl>       transfer;
    std::unique_ptr<curl_slist, FreeCurl> headers;
    SteadyClock::time_point               start;
    SteadyClock::time_point               lastMove;
    curl_off_t                            movedBytes  = 0;
    std::size_t                           headerBytes = 0;
};

class Http::Worker
{
public:
    Worker()
        : m_Multi((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init()))
        , m_Thread([this] { Run(); })
    {}
    ~Worker()
    {
        m_IsEnding = true;
        Wake();
        m_Thread.join();
        curl_multi_cleanup(m_Multi);
    }

    void Add(std::shared_ptr<Running> running)
    {
        {
            const std::lock_guard lock(m_Mutex);
            m_New.push_back(std::move(running));
        }
        Wake();
    }
    void Wake() { curl_multi_wakeup(m_Multi); }

private:
    void Run();
    void BeginNew();
    void Begin(const std::shared_ptr<Running>& running);
    void FinishTransfers();
    void Watch();
    void End(Running& running);
    void EndWith(Running& running, HttpOutcome outcome, std::string error);

    static std::size_t TakeHeader(char*, std::size_t, std::size_t length, void* running);
    static std::size_t TakeBody(char* text, std::size_t, std::size_t length, void* running);

    CURLM*                                m_Multi;
    std::vector<std::shared_ptr<Running>> m_Active;
    std::mutex                            m_Mutex;
    std::vector<std::shared_ptr<Running>> m_New;
    std::atomic<bool>                     m_IsEnding = false;
    std::thread                           m_Thread;  // the last member, because the thread uses the others from its start
};

void Http::Worker::Run()
{
    while (!m_IsEnding)
    {
        BeginNew();
        int running = 0;
        curl_multi_perform(m_Multi, &running);
        FinishTransfers();
        Watch();
        curl_multi_poll(m_Multi, nullptr, 0, m_Active.empty() ? IdlePauseMs : LongestPauseMs, nullptr);
    }
    while (!m_Active.empty())
        End(*m_Active.back());
}

void Http::Worker::BeginNew()
{
    std::vector<std::shared_ptr<Running>> added;
    {
        const std::lock_guard lock(m_Mutex);
        added.swap(m_New);
    }
    for (const std::shared_ptr<Running>& running : added)
        Begin(running);
}

void Http::Worker::Begin(const std::shared_ptr<Running>& running)
{
    const HttpRequest& request  = running->request;
    CURL*              transfer = curl_easy_init();
    running->transfer.reset(transfer);
    running->start = running->lastMove = SteadyClock::now();

    const auto addHeader = [&](const std::string& line) {
        curl_slist* list = curl_slist_append(running->headers.get(), line.c_str());
        (void)running->headers.release();
        running->headers.reset(list);
    };
    for (const auto& [name, value] : request.headers)
        addHeader(value.empty() ? name + ';' : name + ": " + value);
    addHeader("Expect:");  // many servers ignore this header, and each request with a body would wait a second

    SetServer(transfer, request.address, request.pinnedKey);
    curl_easy_setopt(transfer, CURLOPT_PRIVATE, running.get());
    curl_easy_setopt(transfer, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(transfer, CURLOPT_MAXREDIRS, MostRedirects);
    curl_easy_setopt(transfer, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, request.method == HttpMethod::Get ? "http,https,file" : "http,https");
    curl_easy_setopt(transfer, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(request.largestAnswer));
    curl_easy_setopt(transfer, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(transfer, CURLOPT_HEADERDATA, running.get());
    curl_easy_setopt(transfer, CURLOPT_SOCKOPTFUNCTION, &KeepUnsentShort);
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, running.get());
    if (request.method != HttpMethod::Get)
    {
        if (!GetHasHeader(request.headers, "Content-Type"))
            addHeader("Content-Type: application/octet-stream");
        curl_easy_setopt(transfer, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        curl_easy_setopt(transfer, CURLOPT_POSTFIELDS,
                         request.body.empty() ? static_cast<const void*>("") : request.body.data());
        if (request.method == HttpMethod::Put)
        {
            curl_easy_setopt(transfer, CURLOPT_CUSTOMREQUEST, "PUT");
            curl_easy_setopt(transfer, CURLOPT_POSTREDIR, CURL_REDIR_POST_ALL);  // keeps the body in redirections
        }
    }
    curl_easy_setopt(transfer, CURLOPT_HTTPHEADER, running->headers.get());

    m_Active.push_back(running);
    curl_multi_add_handle(m_Multi, transfer);
}

std::size_t Http::Worker::TakeHeader(char*, std::size_t, std::size_t length, void* running)
{
    Running& self = *static_cast<Running*>(running);
    self.headerBytes += length;
    return self.headerBytes > MostHeaderBytes ? 0 : length;
}

std::size_t Http::Worker::TakeBody(char* text, std::size_t, std::size_t length, void* running)
{
    Running& self = *static_cast<Running*>(running);
    if (self.answer.body.size() + length > self.request.largestAnswer)
        return 0;
    const BytesView bytes = AsBytes({ text, length });
    self.answer.body.insert(self.answer.body.end(), bytes.begin(), bytes.end());
    return length;
}

void Http::Worker::FinishTransfers()
{
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(m_Multi, &left))
    {
        Running* running = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &running);
        const CURLcode result = message->data.result;
        long           status = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        running->answer.status = static_cast<int>(status);

        if (result == CURLE_WRITE_ERROR || result == CURLE_FILESIZE_EXCEEDED)
        {
            running->answer.body = {};  // an incomplete answer is useless
            EndWith(*running, HttpOutcome::Network, "the answer is larger than allowed");
        }
        else if (result != CURLE_OK)
            EndWith(*running, result == CURLE_OPERATION_TIMEDOUT ? HttpOutcome::TimeOut : HttpOutcome::Network,
                    curl_easy_strerror(result));
        else if (status >= FirstErrorStatus)
            EndWith(*running, HttpOutcome::Status, fmt::format("the server answered with status {}", status));
        else
            EndWith(*running, HttpOutcome::Done, "");
    }
}

// Ends aborted requests and those that take too long. The library's own time-outs only count whole seconds, and don't cover
// everything.
void Http::Worker::Watch()
{
    for (std::size_t i = m_Active.size(); i-- > 0;)
    {
        Running&           running  = *m_Active[i];
        const HttpRequest& request  = running.request;
        CURL*              transfer = running.transfer.get();

        const curl_off_t sent     = Number(transfer, CURLINFO_SIZE_UPLOAD_T);
        const curl_off_t received = Number(transfer, CURLINFO_SIZE_DOWNLOAD_T);
        if (sent + received != running.movedBytes)
        {
            running.movedBytes = sent + received;
            running.lastMove   = SteadyClock::now();
        }

        if (const curl_off_t expected = Number(transfer, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
            expected > 0 || !request.body.empty())
        {
            const auto all   = static_cast<double>(request.body.size()) + static_cast<double>(expected);
            const auto part  = static_cast<float>(static_cast<double>(sent + received) / all);
            running.progress = std::clamp(part, running.progress.load(), AlmostDoneProgress);
        }

        if (running.isAborted)
            End(running);
        else if (request.totalSeconds > 0 && SecondsSince(running.start) > request.totalSeconds)
            EndWith(running, HttpOutcome::TimeOut, fmt::format("not done after {} seconds", request.totalSeconds));
        else if (request.stallSeconds > 0 && SecondsSince(running.lastMove) > request.stallSeconds)
            EndWith(running, HttpOutcome::TimeOut, fmt::format("nothing came for {} seconds", request.stallSeconds));
    }
}

void Http::Worker::EndWith(Running& running, HttpOutcome outcome, std::string error)
{
    running.answer.outcome = outcome;
    running.answer.error   = std::move(error);
    End(running);
}

void Http::Worker::End(Running& running)
{
    curl_multi_remove_handle(m_Multi, running.transfer.get());
    running.transfer.reset();
    running.isDone = true;
    std::erase_if(m_Active, [&running](const auto& active) { return active.get() == &running; });
}

Http::Http()  = default;
Http::~Http() = default;

HttpId Http::Send(HttpRequest request, AnswerHandler onAnswer)
{
    const auto running = std::make_shared<Running>();
    m_LastId           = HttpId(std::uint64_t(m_LastId) + 1);
    running->id        = m_LastId;
    running->request   = std::move(request);
    running->onAnswer  = std::move(onAnswer);
    m_Running.push_back(running);
    if (ConductedNet* conducted = Engine::GetIsRunning() ? Engine::Get().GetConductedNet() : nullptr)
    {
        conducted->Send(running->request, [running](HttpAnswer answer) {
            running->answer = std::move(answer);
            running->isDone = true;
        });
        return running->id;
    }
    if (!m_Worker)
        m_Worker = std::make_unique<Worker>();
    if (std::ranges::all_of(running->request.headers, &GetIsOneLine))
        m_Worker->Add(running);
    else
    {
        running->answer = { .outcome = HttpOutcome::Network, .error = "a header has more than one line" };
        running->isDone = true;
    }
    return running->id;
}

void Http::Abort(HttpId request)
{
    for (const std::shared_ptr<Running>& running : m_Running)
        if (running->id == request)
        {
            running->isAborted = true;
            if (m_Worker)
                m_Worker->Wake();
        }
}

float Http::GetProgress(HttpId request) const
{
    for (const std::shared_ptr<Running>& running : m_Running)
        if (running->id == request)
            return running->progress;
    return 1;
}

bool Http::GetIsRunning(HttpId request) const
{
    return std::any_of(m_Running.begin(), m_Running.end(), [request](const auto& running) { return running->id == request; });
}

void Http::WaitForAnswers()
{
    if (ConductedNet* conducted = Engine::Get().GetConductedNet())
        conducted->WaitForFrame();
    else
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    GiveAnswers();
}

void Http::GiveAnswers()
{
    // Handlers may send and abort other requests, so the list must be valid before the first one is called.
    const auto                                  firstDone = std::stable_partition(m_Running.begin(), m_Running.end(),
                                                                                  [](const auto& running) { return !running->isAborted && !running->isDone; });
    const std::vector<std::shared_ptr<Running>> done(firstDone, m_Running.end());
    m_Running.erase(firstDone, m_Running.end());

    for (const std::shared_ptr<Running>& running : done)
    {
        HttpAnswer answer;
        if (running->isAborted)
            answer = { .outcome = HttpOutcome::Aborted, .error = "aborted" };
        else
            answer = std::move(running->answer);

        if (running->onAnswer)
            Attempt([&] { running->onAnswer(std::move(answer)); },
                    [&] { return "Handling the answer of " + running->request.address; });
    }
}
