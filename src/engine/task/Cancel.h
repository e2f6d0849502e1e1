#pragma once
#include "engine/base/Error.h"
#include "engine/base/Ref.h"

namespace engine {

/// Tells a wait that it is no longer wanted. An empty token is never cancelled.
class Token {
public:
    Token() = default;

    bool isCancelled() const { return mark_ && mark_->cancelled; }
    void throwIfCancelled() const {
        if (isCancelled()) throw Cancelled();
    }

private:
    friend class CancelSource;
    struct Mark : Shared {
        bool cancelled = false;
    };
    explicit Token(Ref<Mark> mark) : mark_(std::move(mark)) {}
    Ref<Mark> mark_;
};

/// `cancel()` only marks: waiting tasks end as cancelled in the next task step. Replace the source
/// (`source = {}`) for a new run. Letting a source go cancels nothing.
class CancelSource {
public:
    Token token() const {
        if (!mark_) mark_ = make<Token::Mark>();
        return Token(mark_);
    }
    void cancel() {
        if (!mark_) mark_ = make<Token::Mark>();
        mark_->cancelled = true;
    }
    bool isCancelled() const { return mark_ && mark_->cancelled; }

private:
    mutable Ref<Token::Mark> mark_;
};

}  // namespace engine
