#pragma once
#include <typeinfo>
#include <utility>

namespace engine {

[[noreturn]] void throwMissingService(const std::type_info& type);

/// The one running instance of a service, such as `the<Scheduler>()`. A program (or a test) owns the instance
/// in an `Installed<T>`; nothing is made on first use, so that each test starts from nothing.
template <class T>
struct Single {
    static inline T* current = nullptr;
};

template <class T>
T& the() {
    if (!Single<T>::current) throwMissingService(typeid(T));
    return *Single<T>::current;
}

template <class T>
bool has() {
    return Single<T>::current != nullptr;
}

/// Owns a service and answers for it while it lives.
template <class T>
class Installed {
public:
    template <class... Arguments>
    explicit Installed(Arguments&&... arguments) : service_(static_cast<Arguments&&>(arguments)...) {
        Single<T>::current = &service_;
    }
    Installed(const Installed&) = delete;
    Installed& operator=(const Installed&) = delete;

    T* operator->() { return &service_; }
    T& operator*() { return service_; }

private:
    // Goes after the service, whose end may still need it.
    struct Before {
        T* service = Single<T>::current;
        ~Before() { Single<T>::current = service; }
    } before_;
    T service_;
};

/// Answers for an interface with a service that somebody else owns: `Provided<SignIn> provided{localSignIn}`.
template <class T>
class Provided {
public:
    explicit Provided(T& service) : previous_(std::exchange(Single<T>::current, &service)) {}
    ~Provided() { Single<T>::current = previous_; }
    Provided(const Provided&) = delete;
    Provided& operator=(const Provided&) = delete;

private:
    T* previous_;
};

}  // namespace engine
