// A small web server on this machine that answers as a test wants it: late, wrongly, cut off or never.
//
//     TestServer server([](auto& request) { return TestServer::Answer{.Body = request.Path}; });
//     client.Send({.Url = server.Url("/hello")});
#pragma once

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <sstream>
#include <thread>

#include "engine/core/Text.h"
#include "engine/platform/Files.h"

class TestServer {
public:
    struct Request {
        std::string Method, Path, Body;              // Path includes the query
        std::map<std::string, std::string> Headers;  // names in lower case
    };
    struct Answer {
        int Status = 200;
        std::string Body;
        std::map<std::string, std::string> Headers;
        float Delay = 0;             // seconds before the first byte
        size_t CutAfter = SIZE_MAX;  // closes the connection after this many bytes of the body
        bool FallsSilent = false;    // after CutAfter, the connection stays open without another byte
    };
    using Handler = std::function<Answer(const Request&)>;

    explicit TestServer(Handler handler) : _handler(std::move(handler)) {
        _socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        if (bind(_socket, plain, size) != 0 || listen(_socket, 64) != 0)
            throw std::runtime_error("no test server");
        getsockname(_socket, plain, &size);
        _port = ntohs(address.sin_port);
        _listener = std::thread([this] { Listen(); });
    }

    ~TestServer() {
        _ends = true;
        _listener.join();
        for (std::thread& connection : _connections) connection.join();
        close(_socket);
    }

    // Serves the files of a folder with an ETag each, and answers 304 when the client has the same one.
    static Handler Folder(const std::string& folder) {
        return [folder](const Request& request) -> Answer {
            std::string path = request.Path.substr(0, request.Path.find('?'));
            std::string file = folder + path;
            if (path.find("..") != path.npos || !std::filesystem::is_regular_file(file))
                return {.Status = 404};
            const std::string text = Engine::ReadFile(file);
            const std::string tag = "\"" + std::to_string(std::hash<std::string>()(text)) + "\"";
            auto known = request.Headers.find("if-none-match");
            if (known != request.Headers.end() && known->second == tag) return {.Status = 304};
            return {.Body = text, .Headers = {{"ETag", tag}}};
        };
    }

    std::string Url(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(_port) + path;
    }

    std::vector<Request> Requests() const {
        std::lock_guard guard(_lock);
        return _requests;
    }

private:
    void Listen() {
        while (!_ends) {
            pollfd waiting{_socket, POLLIN, 0};
            if (poll(&waiting, 1, 20) <= 0) continue;
            int connection = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC);
            if (connection >= 0) _connections.emplace_back([this, connection] { Serve(connection); });
        }
    }

    void Serve(int connection) {
        Request request;
        if (Read(connection, request)) {
            {
                std::lock_guard guard(_lock);
                _requests.push_back(request);
            }
            Write(connection, _handler(request));
        }
        close(connection);
    }

    bool Read(int connection, Request& request) {
        std::string text;
        size_t body = std::string::npos, length = 0;
        while (body == std::string::npos || text.size() < body + length) {
            pollfd waiting{connection, POLLIN, 0};
            if (_ends) return false;
            if (poll(&waiting, 1, 20) <= 0) continue;
            char buffer[16384];
            ssize_t got = recv(connection, buffer, sizeof buffer, 0);
            if (got <= 0) return false;
            text.append(buffer, size_t(got));
            if (body != std::string::npos || text.find("\r\n\r\n") == text.npos) continue;

            body = text.find("\r\n\r\n") + 4;
            std::vector<std::string_view> lines =
                Engine::Split(std::string_view(text).substr(0, body - 4), '\n');
            std::vector<std::string_view> first = Engine::Split(lines[0], ' ');
            if (first.size() < 3) return false;
            request.Method = first[0];
            request.Path = first[1];
            for (std::string_view line : lines) {
                size_t colon = line.find(':');
                if (line == lines[0] || colon == line.npos) continue;
                request.Headers[Engine::ToLower(line.substr(0, colon))] =
                    Engine::Trim(line.substr(colon + 1));
            }
            length = size_t(atoll(request.Headers["content-length"].c_str()));
        }
        request.Body = text.substr(body);
        return true;
    }

    void Write(int connection, const Answer& answer) {
        Wait(answer.Delay);
        std::string text = "HTTP/1.1 " + std::to_string(answer.Status) + " Answer\r\nConnection: close\r\n";
        for (auto& [name, value] : answer.Headers) text += name + ": " + value + "\r\n";
        text += "Content-Length: " + std::to_string(answer.Body.size()) + "\r\n\r\n";
        text += answer.Body.substr(0, answer.CutAfter);
        for (size_t sent = 0; sent < text.size() && !_ends;) {
            ssize_t more = send(connection, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
            if (more <= 0) return;
            sent += size_t(more);
        }
        if (answer.FallsSilent) Wait(1000);
    }

    void Wait(float seconds) {
        auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
        while (!_ends && std::chrono::steady_clock::now() < end)
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }

    Handler _handler;
    int _socket;
    int _port;
    std::atomic<bool> _ends = false;
    std::thread _listener;
    std::vector<std::thread> _connections;  // only the listener's thread uses this until it has ended
    mutable std::mutex _lock;
    std::vector<Request> _requests;
};
