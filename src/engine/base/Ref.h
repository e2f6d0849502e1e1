#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

/// Base of everything that several places hold at once: scene objects, components, saved records.
/// Counted on the main thread only.
class Shared {
public:
    Shared() = default;
    Shared(const Shared&) noexcept {}
    Shared& operator=(const Shared&) noexcept { return *this; }
    virtual ~Shared() = default;

    /// False once a scene thing was destroyed. Its memory stays valid while a Ref holds it.
    bool exists() const { return !gone_; }

    bool isHeld() const { return references_ > 0; }
    uint32_t references() const { return references_; }
    void retain() const { ++references_; }
    void release() const {
        if (--references_ == 0) delete this;
    }

    /// Routines of this thing that have not ended; they may still use its members.
    int routines() const { return routines_; }
    void countRoutine(int change) const { routines_ += change; }

protected:
    void markGone() { gone_ = true; }

private:
    mutable uint32_t references_ = 0;
    mutable uint16_t routines_ = 0;
    bool gone_ = false;
};

[[noreturn]] void throwNullReference(const std::type_info& type);

/// A counted, nullable reference. It tests false when it is empty *or* when the scene thing behind it was
/// destroyed; using an empty one throws instead of crashing. T may be incomplete, and may be an interface
/// that is not itself Shared.
template <class T>
class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target_(target), owner_(ownerOf(target)) { retain(); }
    Ref(const Ref& other) : target_(other.target_), owner_(other.owner_) { retain(); }
    Ref(Ref&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), owner_(std::exchange(other.owner_, nullptr)) {}
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other) : target_(other.raw()), owner_(other.owner()) {
        retain();
    }
    ~Ref() {
        if (owner_) owner_->release();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(owner_, other.owner_);
        return *this;
    }

    explicit operator bool() const { return owner_ && owner_->exists(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!target_) throwNullReference(typeid(T*));
        return *target_;
    }

    /// The address, or none when empty or destroyed.
    T* get() const { return *this ? target_ : nullptr; }
    /// The address even of something destroyed.
    T* raw() const { return target_; }
    Shared* owner() const { return owner_; }

    /// The same thing seen as another type; empty when it is none.
    template <class U>
    Ref<U> as() const {
        return Ref<U>(dynamic_cast<U*>(target_));
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    static Shared* ownerOf(T* target) {
        if constexpr (std::is_base_of_v<Shared, T>)
            return const_cast<std::remove_const_t<T>*>(target);
        else
            return dynamic_cast<Shared*>(target);
    }
    void retain() const {
        if (owner_) owner_->retain();
    }

    T* target_ = nullptr;
    Shared* owner_ = nullptr;
};

template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments) {
    return Ref<T>(new T(std::forward<Arguments>(arguments)...));
}

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return std::hash<const void*>()(ref.raw()); }
};
