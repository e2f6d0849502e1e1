/*
 * Hands the command line and a factory for the installed Runtime::Singles to
 * engine::runApplication, whose result becomes the exit code.
 */
#include "core/Get.h"
#include "engine/app/RunApplication.h"
#include "engine/debug/DeveloperScene.h"

int main(int count, char** arguments) {
#ifdef DEVELOPER_BUILD
    const engine::Installed<engine::DeveloperBuild> developerBuild;
#endif
    return engine::runApplication(count, arguments,
                                  [] { return std::make_shared<engine::Installed<Runtime::Singles>>(); });
}
