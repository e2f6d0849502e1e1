#include "engine/app/RunApplication.h"

int main(int count, char** arguments) { return engine::runApplication(count, arguments); }
