#pragma once
#include <set>
#include <string>

#include "engine/base/Event.h"
#include "engine/services/TestPanel.h"
#include "engine/task/Cancel.h"

namespace engine {

/// Advertisements: rewarded ones, and interstitials, which pay nothing. Each kind has a unit of its own, by which the
/// events tell them apart. Attach to the events when `started` comes, then load. A rewarded ad
/// is displayed, paid, rewarded and hidden, in this order; one closed early is hidden without a reward; one that can't
/// be displayed gives displayFailed alone. A shown ad is used up.
class Ads {
public:
    enum class Kind { Rewarded, Interstitial };
    struct Impression {
        std::string unit = "", placement = "", network = "", format = "";
        double revenue = 0;  ///< US dollars
    };

    virtual ~Ads() = default;
    virtual void start(const std::string& key, const std::string& userId) = 0;
    virtual void setUserId(const std::string& id) = 0;
    virtual void load(const std::string& unit, Kind kind = Kind::Rewarded) = 0;
    virtual bool isReady(const std::string& unit) const = 0;
    virtual void show(const std::string& unit, const std::string& placement) = 0;

    Event<> started;
    Event<const Impression&> loaded, loadFailed, displayed, displayFailed, clicked, hidden, revenuePaid, rewardReceived;
};

/// A panel with a countdown in place of an ad, for playing without any network.
class TestAds final : public Ads {
public:
    struct Behaviour {
        bool noFill = false;              ///< loading fails
        bool hiddenBeforeReward = false;  ///< some networks end in this order
    };
    TestAds(PanelQuestion ask, Behaviour behaviour) : ask_(std::move(ask)), behaviour_(behaviour) {}
    ~TestAds() override { life_.cancel(); }

    void start(const std::string& key, const std::string& userId) override;
    void setUserId(const std::string&) override {}
    void load(const std::string& unit, Kind kind = Kind::Rewarded) override;
    bool isReady(const std::string& unit) const override { return ready_.contains(unit); }
    void show(const std::string& unit, const std::string& placement) override;

private:
    Impression impression(const std::string& unit, const std::string& placement = "") const;
    Task<> play(Impression ad);

    PanelQuestion ask_;
    Behaviour behaviour_;
    std::set<std::string> ready_, interstitials_;  // units
    CancelSource life_;
};

}  // namespace engine
