/*
 * Runs a PostgreSQL server through scripts/host for as long as the object lives. The constructor
 * starts it and start reads the connection settings from the script's output; run depends on the
 * port found there. The destructor stops the server before its folder is deleted.
 */
#include "support/TestHost.h"

#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <regex>

#include "engine/assets/Catalogue.h"

namespace {

std::string outputOf(const std::string& command) {
    // Errors are read together with the output, so the exception for a failed command shows both.
    FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    std::string output;
    for (int sign; (sign = fgetc(pipe)) != EOF;) output += char(sign);
    if (pclose(pipe) != 0) throw std::runtime_error(command + ": " + output);
    return output;
}

std::string hostScript(const std::filesystem::path& folder) {
    return "'" + (engine::Catalogue::findFolder() / "../scripts/host").string() + "' " + folder.string() + " ";
}

}  // namespace

TestHost::TestHost() {
    std::string name = "/tmp/gravelot-host-XXXXXX";  // short enough for a socket, and within every user's reach
    folder_ = mkdtemp(name.data());
    start("--test-accounts on");
}

TestHost::~TestHost() {
    stop();
    std::filesystem::remove_all(folder_);
}

void TestHost::start(const std::string& switches) {
    const std::string output = outputOf(hostScript(folder_) + switches);
    std::smatch settings;
    // Groups count by their opening bracket: 1 is the player's setting, 2 the port inside it, 3
    // the developer's setting.
    if (!std::regex_search(output, settings, std::regex("players: .*='(.*port=(.*) dbname.*)'\ndevelopers: .*='(.*)'")))
        throw std::runtime_error("no settings in: " + output);
    player = settings[1];
    port_ = settings[2];
    developer = settings[3];
}

void TestHost::stop(const std::string& user) const {
    outputOf((user.empty() ? "" : "setpriv --clear-groups --reuid " + user + " ") + hostScript(folder_) + "--stop");
}

void TestHost::run(const std::string& statements) const {
    std::ofstream(folder_ / "statements.sql") << statements;
    // Root becomes postgres for psql. The shell opens the statements file before that switch, so
    // postgres needs no right to read it. ON_ERROR_STOP makes a failing statement end in an error
    // code, which outputOf throws.
    const std::string keeper = geteuid() == 0 ? "setpriv --reuid postgres --regid postgres --init-groups " : "";
    outputOf("cd / && " + keeper + "psql -X -v ON_ERROR_STOP=1 -p " + port_ + " -h " + folder_.string() +
             " gravelot postgres < " + (folder_ / "statements.sql").string());
}
