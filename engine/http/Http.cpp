/*
 * Runs web requests on one background thread and hands the answers to waiting tasks. Ask() makes a
 * Transfer, and its Wish passes it to the Exchange, whose thread moves it from `coming` to
 * `running`, drives it with curl and sets `ended`. Ask() looks at that flag once a frame and then
 * takes the answer. The Wish and the thread share ownership of the Transfer, so either may let go
 * first. A Wish destroyed early sets `unwanted`, and the thread drops the request.
 */
#include "engine/http/Http.h"

#include <curl/curl.h>

#include <atomic>
#include <memory>
#include <mutex>
#include <thread>

namespace {
constexpr std::size_t most = 8 << 20;  // bytes of an answer

struct Transfer {
    std::string address;
    std::optional<HttpForm> form;
    // Copied when the request is made, so the thread never reads the changeable Http::patience.
    double patience = Http::patience;

    CURL* handle = nullptr;  // from here on, only its thread's until it has ended
    HttpAnswer answer;
    // Set after the last write to `answer`; the main thread reads the answer only once this is
    // true.
    std::atomic<bool> ended = false;

    std::atomic<bool> unwanted = false;
};

// Escapes names and values, so that a & or = inside them cannot pass for a separator: the name "a
// b" with the value "1&2" becomes a%20b=1%262.
std::string Encode(const HttpForm& form) {
    std::string text;
    const auto add = [&](const std::string& word) {
        char* escaped = curl_easy_escape(nullptr, word.c_str(), int(word.size()));
        text += escaped;
        curl_free(escaped);
    };
    for (const auto& [name, value] : form) {
        if (!text.empty()) text += '&';
        add(name);
        text += '=';
        add(value);
    }
    return text;
}

// curl calls this for each piece that arrives. The unnamed parameter is the item size, which curl
// always gives as 1. Returning less than `size` makes curl fail the transfer, and the problem
// noted here then takes precedence over curl's own message in TellEnded().
std::size_t Receive(char* data, std::size_t, std::size_t size, void* transfer) {
    HttpAnswer& answer = static_cast<Transfer*>(transfer)->answer;
    if (answer.text.size() + size > most) {
        answer.problem = "the answer is too long";
        return 0;  // ends the transfer
    }
    answer.text.append(data, size);
    return size;
}

void Prepare(Transfer& transfer) {
    CURL* handle = transfer.handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, transfer.address.c_str());
    // Lets TellEnded() find the Transfer from the handle. The address stays valid because
    // `running` holds a share until the handle is released.
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");  // it would read files as well
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    // A status of 400 or more counts as a failure instead of delivering the error page as the
    // answer.
    curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
    // Covers the whole transfer, redirects included: 10 seconds become 10000 milliseconds.
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(transfer.patience * 1000));
    // Without this, curl may use signals for timeouts, which does not go together with threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // who quits doesn't wait for a slow name lookup
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    // Also makes the request a POST. curl must copy the text, since the encoded string is gone
    // after this line.
    if (transfer.form) curl_easy_setopt(handle, CURLOPT_COPYPOSTFIELDS, Encode(*transfer.form).c_str());
}

// One thread speaks with all servers, from the first request to the program's end.
class Exchange {
public:
    static Exchange& Open() {
        static Exchange exchange;
        return exchange;
    }
    void Send(std::shared_ptr<Transfer> transfer) {
        {
            const std::scoped_lock guard(lock);
            coming.push_back(std::move(transfer));
        }
        // Outside the lock, so that the thread does not wake up only to wait for it.
        Wake();
    }
    // curl allows this call from any thread. A wake-up that comes before the thread polls is not
    // lost: the next poll returns at once.
    void Wake() { curl_multi_wakeup(multi); }

private:
    Exchange() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        // Started last, as Work() uses `multi` and the other members straight away.
        thread = std::thread([this] { Work(); });
    }
    ~Exchange() {
        // The flag comes before the wake-up, so the thread sees it on waking. `multi` may only go
        // after the join, because the thread works with it to the end.
        closing = true;
        Wake();
        thread.join();
        curl_multi_cleanup(multi);
    }

    void Work() {
        while (!closing) {
            TakeComing();
            // Comes before curl performs anything, so a request given up while still in `coming`
            // is never sent. Release() always returns true and serves here as the second half of
            // the condition.
            std::erase_if(running, [this](const auto& transfer) { return transfer->unwanted && Release(*transfer); });
            int count;
            curl_multi_perform(multi, &count);
            TellEnded();
            // Sleeps until there is traffic, a timeout of curl's, a wake-up or a second has
            // passed.
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
        for (const auto& transfer : running) Release(*transfer);
    }

    void TakeComing() {
        const std::scoped_lock guard(lock);
        for (auto& transfer : std::exchange(coming, {})) {
            Prepare(*transfer);
            curl_multi_add_handle(multi, transfer->handle);
            running.push_back(std::move(transfer));
        }
    }

    void TellEnded() {
        int left;
        while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
            // Copied at once: the message is no longer valid after Release() removes the handle.
            const CURLcode result = message->data.result;
            Transfer* ended;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &ended);
            HttpAnswer& answer = ended->answer;
            answer.arrived = result == CURLE_OK;
            // Reason() asks the handle for the status, so it has to run before Release().
            if (!answer.arrived && answer.problem.empty()) answer.problem = Reason(*ended, result);
            Release(*ended);
            const auto place = std::find_if(running.begin(), running.end(),
                                            [&](const auto& transfer) { return transfer.get() == ended; });
            // Keeps the Transfer alive through the erase, as the Wish may have let go of its share
            // already. `ended` comes last, because from then on the main thread may move the
            // answer away.
            const auto keep = *place;
            running.erase(place);
            keep->ended = true;
        }
    }

    static std::string Reason(const Transfer& transfer, CURLcode result) {
        long status = 0;
        curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
        if (result == CURLE_HTTP_RETURNED_ERROR) return "the server answers " + std::to_string(status);
        return curl_easy_strerror(result);
    }

    bool Release(Transfer& transfer) {
        // curl wants a handle taken out of the multi handle before it is cleaned up.
        curl_multi_remove_handle(multi, transfer.handle);
        curl_easy_cleanup(transfer.handle);
        return true;
    }

    CURLM* multi = nullptr;
    std::mutex lock;
    std::vector<std::shared_ptr<Transfer>> coming;   // under the lock
    std::vector<std::shared_ptr<Transfer>> running;  // the thread's own
    std::atomic<bool> closing = false;
    std::thread thread;
};

// Goes with the task that waits.
class Wish {
public:
    explicit Wish(std::shared_ptr<Transfer> transfer) : transfer(std::move(transfer)) {
        // `this->` matters: the parameter of the same name has been moved from.
        Exchange::Open().Send(this->transfer);
    }
    Wish(const Wish&) = delete;
    ~Wish() {
        if (transfer->ended) return;
        transfer->unwanted = true;
        Exchange::Open().Wake();
    }
    bool IsFulfilled() const { return transfer->ended; }
    HttpAnswer TakeAnswer() { return std::move(transfer->answer); }

private:
    const std::shared_ptr<Transfer> transfer;
};

Task<HttpAnswer> Ask(std::string address, std::optional<HttpForm> form) {
    const auto transfer = std::make_shared<Transfer>();
    transfer->address = std::move(address);
    transfer->form = std::move(form);
    // Lives in the coroutine's frame, so destroying a waiting task runs ~Wish() and calls the
    // request off.
    Wish wish(transfer);
    while (!wish.IsFulfilled()) co_await NextFrame();
    co_return wish.TakeAnswer();
}
}

Task<HttpAnswer> Http::Get(std::string address) { return Ask(std::move(address), std::nullopt); }
Task<HttpAnswer> Http::Post(std::string address, HttpForm form) { return Ask(std::move(address), std::move(form)); }
