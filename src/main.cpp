#include "core/Get.h"
#include "engine/app/RunApplication.h"

int main(int count, char** arguments) {
    return engine::runApplication(count, arguments,
                                  [] { return std::make_shared<engine::Installed<Runtime::Singles>>(); });
}
