// The local server: localserver --content DIR [--state FILE] [--port N] [--ready FILE] [--at SECONDS] [--fault "PATH
// COMMAND"] [--sent FILE] ...
// --at: its clock stands at that time, in seconds since 1970, until it is moved.
// --sent lists the members of its replies there; localserver --members those that the game knows.
#include <sys/prctl.h>

#include <csignal>
#include <cstdio>
#include <string>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "localserver/GameServer.h"

int main(int count, char** arguments) {
    GameServer::Options options;
    std::string ready, sent;
    std::vector<std::string> faults;
    if (count == 2 && arguments[1] == std::string("--members")) {
        std::fputs(ReplyMembers::Known().Text().c_str(), stdout);
        return 0;
    }
    for (int i = 1; i + 1 < count; i += 2) {
        std::string name = arguments[i], value = arguments[i + 1];
        if (name == "--content") options.content = value;
        if (name == "--state") options.stateFile = value;
        if (name == "--port") options.port = uint16_t(ParseInt(value, 0));
        if (name == "--ready") ready = value;
        if (name == "--sent") sent = value, options.notesSent = options.checks = true;
        if (name == "--at") Clock::FollowFrames(DateTime::FromUnix(ParseLong(value, 0)));
        if (name == "--fault") faults.push_back(value);
    }
    if (options.content.empty()) {
        std::fprintf(stderr, "--content DIR is missing: the folder that `contenttool pack` made\n");
        return 1;
    }
    sigset_t end;
    sigemptyset(&end);
    for (int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&end, signal);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    prctl(PR_SET_PDEATHSIG, SIGTERM);  // whoever kills what has started it would leave the player locked
    try {
        GameServer server(options);
        for (auto& fault : faults)
            if (!server.Order("fault " + fault)) throw std::runtime_error("no such fault: " + fault);
        std::printf("The local server answers at %s\n", server.Url().c_str());
        std::fflush(stdout);
        if (!ready.empty() && !WriteFile(ready, server.Url())) return 1;
        int received = 0;
        sigwait(&end, &received);
        server.MoveClock(0);  // which also saves the number of the last reply: a suspended fight is known by it
        if (!sent.empty() && !WriteFile(sent, server.Sent().Text())) return 1;
        if (!server.Wrong().empty()) {
            std::fprintf(stderr, "Game and local server did not understand each other: see the errors above\n");
            return 3;
        }
    } catch (const std::exception& e) {
        std::fprintf(stderr, "The local server cannot start: %s\n", e.what());
        return 1;
    }
    return 0;
}
