/*
 * Serves stored answers over plain TCP. The constructor starts a thread that accepts connections,
 * and each connection gets a thread that reads one request, notes it, sends the stored bytes and
 * hangs up. Tests store answers and take requests while these threads run, so both are guarded by
 * the lock. The lists of connections and threads need none: the accepting thread alone fills them,
 * and the destructor reads them after joining it.
 */
#include "tests/engine/http/WebServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>
#include <utility>

WebServer::WebServer() : listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    const auto where = reinterpret_cast<sockaddr*>(&place);
    // The port is still 0 here, which lets the system choose a free one; getsockname then writes
    // the choice back into place. The first call that fails ends the chain.
    if (bind(listener, where, size) || listen(listener, 16) || getsockname(listener, where, &size))
        throw std::runtime_error("no port for the web server");
    port = ntohs(place.sin_port);
    accepting = std::thread([this] { Accept(); });
}

WebServer::~WebServer() {
    // The order matters. Shutting the listener down wakes accept4 and ends its loop, and after the
    // join no connection can be added. Shutting the connections down wakes threads that wait in
    // recv, such as those that keep silent. The sockets are closed after the threads have ended,
    // because the system may give a closed number to another socket at once.
    shutdown(listener, SHUT_RDWR);
    accepting.join();
    for (const int connection : connections) shutdown(connection, SHUT_RDWR);
    for (std::thread& thread : threads) thread.join();
    for (const int connection : connections) close(connection);
    close(listener);
}

void WebServer::Put(const std::string& path, const std::string& content) {
    Say(path, "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(content.size()) + "\r\n\r\n" + content);
}
void WebServer::Say(const std::string& path, const std::string& answer) {
    const std::scoped_lock guard(lock);
    answers[path] = answer;
}
// An empty answer is the sign for silence, see Serve.
void WebServer::KeepSilent(const std::string& path) { Say(path, ""); }

std::vector<std::string> WebServer::TakeRequests() {
    const std::scoped_lock guard(lock);
    return std::exchange(requests, {});
}

void WebServer::Accept() {
    for (int connection; (connection = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        connections.push_back(connection);
        // Takes the number by value, as the loop variable changes with the next connection.
        threads.emplace_back([this, connection] { Serve(connection); });
    }
}

void WebServer::Serve(int connection) {
    std::string request;
    char piece[4096];
    const auto receive = [&] {
        const ssize_t count = recv(connection, piece, sizeof piece, 0);
        if (count > 0) request.append(piece, std::size_t(count));
        return count > 0;
    };
    std::size_t end;
    // A request may arrive in pieces, so the whole text is searched again after each one.
    while ((end = request.find("\r\n\r\n")) == std::string::npos)
        if (!receive()) return;
    const auto length = request.find("Content-Length: ");
    // A missing header gives npos, which is not below end, and so a length of 0; the same goes for
    // these words inside the body. The 16 skips the name, colon and space, and stoul stops at the
    // line's end.
    const std::size_t form = length < end ? std::stoul(request.substr(length + 16)) : 0;
    while (request.size() < end + 4 + form)
        if (!receive()) return;

    const std::string asked = request.substr(0, request.find_first_of("?\r", 0)), body = request.substr(end + 4);
    const auto space = asked.find(' ');
    // "GET /a HTTP/1.1" is cut at its second space. "GET /a?b=1 HTTP/1.1" was cut at the question
    // mark before and has no second space, so the count is huge and substr takes the rest, "/a".
    const std::string path = asked.substr(space + 1, asked.find(' ', space + 1) - space - 1);
    std::string answer = "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    {
        // The answer is copied under the lock and sent after it is released, so a slow client does
        // not hold up the others.
        const std::scoped_lock guard(lock);
        requests.push_back(asked.substr(0, space + 1) + path + (body.empty() ? "" : " " + body));
        if (const auto known = answers.find(path); known != answers.end()) answer = known->second;
    }
    // Holds the connection open until the client hangs up or the destructor shuts it down.
    if (answer.empty())
        while (receive()) {}
    for (std::size_t sent = 0; sent < answer.size();) {
        // send may take a part only, hence the loop. Without MSG_NOSIGNAL, a client that hangs up
        // early would end the whole test program with SIGPIPE.
        const ssize_t count = send(connection, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) break;
        sent += std::size_t(count);
    }
    // Tells the client that the answer is over, which is the only sign when it gave no length. The
    // number stays in the list for the destructor to close.
    shutdown(connection, SHUT_RDWR);
}
