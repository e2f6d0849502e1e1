#pragma once
#include <sys/resource.h>

#include <csignal>

/// No file can grow beyond `room` bytes while it lives.
struct FullDisk {
    explicit FullDisk(rlim_t room = 0) {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit limit{room, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, handler);
    }
    FullDisk(const FullDisk&) = delete;

    void (*handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
    rlimit before;
};
