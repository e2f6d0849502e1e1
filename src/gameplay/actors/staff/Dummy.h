#pragma once
#include "gameplay/actors/guests/Guest.h"

namespace Runtime {

class DummyPath;

struct DummyData : GuestData {
    DummyData(float defaultMoveSpeed, engine::Ref<DummyPath> path);
    ~DummyData() override;
    engine::Ref<DummyPath> path;
};

/// A passer-by: walks along its path and is gone. Orders nothing and isn't counted among the guests.
class Dummy : public Guest {
public:
    Runtime::CharacterType CharacterType() const override { return Runtime::CharacterType::Dummy; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    const engine::Ref<DummyPath>& Path() const { return path; }

    static void describe(engine::Fields<Dummy>& f) { f.base<Guest>(); }

protected:
    void SetUpGuestData(const engine::Ref<Runtime::GuestData>& guestData) override;
    engine::Task<> SetupStates() override;

private:
    engine::Ref<DummyPath> path;
};

}  // namespace Runtime
