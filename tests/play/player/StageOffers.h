#pragma once
#include <optional>
#include <vector>

#include "engine/number/BigInt.h"
#include "gameplay/stalls/Stall.h"

namespace Runtime {

/// What the stage sells for gold, judged by how soon it pays back.
class StageOffers {
public:
    struct Offer {
        engine::BigInt price;
        double gain = 0;           ///< of the gold that the average order pays
        engine::Ref<Stall> stall;  ///< opened or levelled; none for an upgrade
        int upgradeId = 0;

        bool IsSameAs(const Offer& other) const { return stall == other.stall && upgradeId == other.upgradeId; }
    };

    explicit StageOffers(const engine::Ref<Stall>& except = nullptr);

    bool HasAffordable() const;
    /// None while nothing can be paid, or something better soon can be. Who is about to buy something only turns to
    /// what is much better.
    std::optional<Offer> Best(double income, const std::optional<Offer>& current = {}) const;

private:
    std::vector<Offer> _offers;
};

}  // namespace Runtime
