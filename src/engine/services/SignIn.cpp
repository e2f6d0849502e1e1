/*
 * Gives sign-in its default behaviour where a platform offers none: signing out does nothing, and
 * the other calls here throw.
 */
#include "engine/services/SignIn.h"

namespace engine {
namespace {

// None of the callers is a coroutine, so the exception comes from the call itself, not from
// awaiting a task.
[[noreturn]] void refuse() { throw std::runtime_error("nobody can sign in here"); }

}  // namespace

Task<SignIn::User> SignIn::signInAnonymously() { refuse(); }
Task<std::optional<SignIn::Credential>> SignIn::askProvider() { refuse(); }
Task<SignIn::User> SignIn::signIn(Credential) { refuse(); }
Task<std::optional<SignIn::User>> SignIn::link(Credential) { refuse(); }
void SignIn::signOut() {}
Task<> SignIn::deleteUser() { refuse(); }

}  // namespace engine
