// content_server FOLDER
//
// Serves a folder over HTTP as a bad network would: the first request for each path fails, with status 503 or after
// half of the file. Prints the server's address, and ends when the standard input ends.
#include <cstdio>
#include <set>

#include "tests/support/TestServer.h"

int main(int count, char** words) {
    if (count != 2) return std::fprintf(stderr, "content_server FOLDER\n"), 2;
    std::mutex lock;
    std::set<std::string> seen;
    auto serve = [&, files = TestServer::Folder(words[1])](const TestServer::Request& request) {
        TestServer::Answer answer = files(request);
        std::lock_guard guard(lock);
        if (!seen.insert(request.Path).second) return answer;
        if (seen.size() % 2) return TestServer::Answer{.Status = 503};
        answer.CutAfter = answer.Body.size() / 2;
        return answer;
    };
    TestServer server(serve);
    std::puts(server.Url("").c_str());
    std::fflush(stdout);
    while (std::getchar() != EOF) {
    }
}
