/*
 * Shows the levels of the loot box and of its charm on two pages of one modal: the chance of each
 * find now and at the next level, and the button that buys it. Both pages pass their own table to
 * ShowLevel and buy through Raise, which saves after a success. The box page also follows a
 * level-up that takes time, so it redraws on messages and ticks, while the charm page redraws
 * itself after its own purchase. The sheet index in the modal's data picks the page that opens
 * first.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/tables/looting/LootingBoxCharmLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "data/operations/looting/LootingUpgrades.h"
#include "engine/number/Round.h"
#include "looting/LootingLessons.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"
#include "looting/ui/box/LootingBoxLevelRarityRateInfo.h"
#include "shop/ads/IAAManager.h"
#include "shop/ui/ShopCard.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {
namespace {

/// What the pages of the box and of its charm share: a level, what it finds, and the price of the next.
struct LootingBoxRatesSheet : BaseSheet<EmptySheetData> {
    Ref<Text> _boxLevelText, _currentLevelText, _nextLevelText;
    // Rows beyond the number of finds in the table are hidden, and finds beyond the number of rows
    // aren't shown.
    std::vector<Ref<LootingBoxLevelRarityRateInfo>> _rarityRatesInfo;
    Ref<PriceButton> _upgradeButton;
    // Takes the place of _upgradeButton at the last level.
    Ref<Object> _maxUpgradeButton;

    /// Every level lists the same finds in the same order. Answers the next level, or the last one.
    template <class Level>
    const Level& ShowLevel(const std::vector<Level>& levels, int level) {
        // The number of rows serves as the highest level, so the table must count its levels from
        // 1 without gaps.
        const int last = int(levels.size());
        const bool isMax = level >= last;
        // Both lookups are held to the last row. With 10 levels, level 9 compares rows 9 and 10,
        // and level 10 reads row 10 twice, so the second column still has values.
        const Level &current = RowAt(levels, std::min(level, last)), &next = RowAt(levels, std::min(level + 1, last));
        _boxLevelText->setText(std::to_string(level));
        _currentLevelText->setText(formatText(Words("looting_box_current_level"), LevelText(level)));
        _nextLevelText->setText(
            formatText(Words("looting_box_next_level"), isMax ? Words("max") : LevelText(level + 1)));
        _upgradeButton->object().setActive(!isMax);
        _maxUpgradeButton->setActive(isMax);
        for (size_t i = 0; i < _rarityRatesInfo.size(); ++i) {
            LootingBoxLevelRarityRateInfo& row = *_rarityRatesInfo[i];
            row.object().setActive(i < current.rarityConfigItems.size());
            if (!row.object().active()) continue;
            // Finds are matched by position alone. A level that lists fewer of them than the
            // current one makes at() throw.
            const auto chanceAt = [i](const Level& at) { return at.rarityConfigItems.at(i).chance; };
            // Finds the earliest level, in table order, at which this find can drop at all.
            const auto first = std::ranges::find_if(levels, [&](const Level& at) { return chanceAt(at) > 0; });
            row.ShowKind(current.rarityConfigItems[i]);
            // The unlock level is passed only while it lies ahead: at level 3, a find that first
            // drops at 5 gives 5, and one that began at 2 or never drops gives 0.
            row.UpdateInfo(chanceAt(current), chanceAt(next), isMax,
                           first != levels.end() && first->level > level ? first->level : 0);
        }
        return next;
    }

    /// Who lacks the price is led to more.
    static bool Raise(LootingUpgrade upgrade) {
        // Buy decides whether the purchase goes through. Only CantPay leads the player on; other
        // refusals just end in false, and the callers then skip their sound.
        const Refusal refusal = LootingUpgrades::Buy(upgrade);
        if (refusal == Refusal::CantPay) Payment::CanPayElseLead(LootingUpgrades::Price(upgrade));
        if (refusal != Refusal::None) return false;
        Get<SaveLoadManager>().Save();
        return true;
    }

    FIELDS_AND_BASE(LootingBoxRatesSheet, BaseSheet, _boxLevelText, _currentLevelText, _nextLevelText, _rarityRatesInfo,
                    _upgradeButton, _maxUpgradeButton)
};

/// The box's level decides the rarity of gear. It costs gems and time.
struct LootingBoxLevelInfoSheet : LootingBoxRatesSheet {
    Ref<Text> _requireLevelText, _adsMinusText;
    Ref<Countdown> _remainTimeText;
    Ref<PriceButton> _finishNowButton;
    Ref<Button> _skipAdsButton, _guideLevelUpButton;
    Ref<Object> _upgradingGameObject, _upgradedGameObject, _levelUpWarningGameObject;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        // No redraw follows here, unlike on the charm page: the listeners below call UpdateUI.
        _upgradeButton->OnCanPay([] {
            if (Raise(LootingUpgrade::Box)) PlaySfx(SoundIds::LEVEL_UP_BIG);
        });
        UIExtensions::SetClickListener(_finishNowButton->get<Button>(), [] { Raise(LootingUpgrade::BoxAtOnce); });
        UIExtensions::SetClickListener(_skipAdsButton, OnSkipAds);
        UIExtensions::SetClickListener(_guideLevelUpButton, OnClickGuide);
        // Passed as a function rather than a number, so the remaining time can be read anew while
        // the level-up runs.
        _remainTimeText->Show([] { return Loot().GetLootingBoxLevelUpRemainTime(); });
        Listen<UpgradedLootingBoxMessage>(LootingScope{}, [this] { UpdateUI(); });
        // A new hero level can lift the requirement that UpdateUI warns about.
        Listen<UpdateCharacterLevelUpMessage>(LootingScope{}, [this] { UpdateUI(); });
        Listen<TickSecondMessage>(DataScope{}, [this] {  // a level that a wrong clock had ended goes on
            // The first test catches the end, when the data reports no level-up but the page still
            // shows one; the second catches a level-up that runs. With neither, the tick changes
            // nothing.
            if (_upgradingGameObject->active() || Loot().IsLootingBoxLevelUp()) UpdateUI();
        });
        UpdateUI();
        return ShopCard::SetUpAll(&object());
    }

    void UpdateUI() {
        // At the last level this is the last row itself, so the texts below still have values to
        // read.
        const auto& next =
            ShowLevel(Get<DataConfigManager>().GetData<LootingBoxLevelConfig>()->items, Loot().LootingBoxLevel());
        const Refusal refusal = LootingUpgrades::WhyNot(LootingUpgrade::Box);
        // The refusal also tells the state of the box, and exactly one of the three objects below
        // is active. CantPay, for one, is neither of these two cases, so it leaves
        // _upgradedGameObject visible and the price in sight.
        const bool isUpgrading = refusal == Refusal::TooEarly, isHeroTooLow = refusal == Refusal::NotReached;
        _levelUpWarningGameObject->setActive(isHeroTooLow);
        _upgradingGameObject->setActive(isUpgrading);
        _upgradedGameObject->setActive(!isHeroTooLow && !isUpgrading);
        _requireLevelText->setText(formatText(Words("unlock_at_character_level"), next.unlockedCharacterLevel));
        const int minutes = next.adsReduceInMinutes;
        // 60 still reads as minutes, 120 as 2 hours, and 130 is rounded from 2.17 to 2 hours.
        _adsMinusText->setText(minutes <= 60
                                   ? "-" + formatText(Words("time_minutes"), minutes)
                                   : "-" + formatText(Words("time_hours"), int(engine::roundEven(minutes / 60.0, 0))));
        _upgradeButton->SetPrice(LootingUpgrades::Price(LootingUpgrade::Box));
        _finishNowButton->SetPrice(LootingUpgrades::Price(LootingUpgrade::BoxAtOnce));
    }

    static void OnSkipAds() {
        // The level-up may have ended while the button was still on screen.
        if (!Loot().IsLootingBoxLevelUp()) return;
        // The time is cut in the callback, not on the tap, and the result is saved before
        // ShowOfferAds starts.
        Get<IAAManager>().WatchFor(RewardAdsType::LevelUpBoxMinus, [](const IAACallbackData& ad) {
            Loot().SkipAdsBoxLevelUp();
            Get<SaveLoadManager>().Save(false, false);
            run(DataUtils::ShowOfferAds(ad.useTicket));
        });
    }

    static void OnClickGuide() {
        // The lesson starts only from the None state of the arena; in any other state the player
        // gets an explanation and this window stays.
        if (Get<LootingPVPArenaEntitiesManager>().LootingStateType != LootingStateType::None)
            return ConfirmActionModal::Tell(Words("exp_character_description"));
        BaseModal<>::Close(false);
        TeachLootingAgain();
    }

    FIELDS_AND_BASE(LootingBoxLevelInfoSheet, LootingBoxRatesSheet, _requireLevelText, _adsMinusText, _remainTimeText,
                    _finishNowButton, _skipAdsButton, _guideLevelUpButton, _upgradingGameObject, _upgradedGameObject,
                    _levelUpWarningGameObject)
};
COMPONENT(LootingBoxLevelInfoSheet);

/// The charm's level decides the tier of skins. It costs what duplicates pay, and no time.
struct LootingBoxCharmLevelInfoSheet : LootingBoxRatesSheet {
    Ref<Button> _infoButton;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        UIExtensions::SetClickListener(_infoButton, [] { GoToWindow(ModalIds::LOOTING_SKIN_SETS); });
        _upgradeButton->OnCanPay([this] {
            // After a refusal nothing on the page has changed, so neither sound nor redraw is due.
            if (!Raise(LootingUpgrade::Charm)) return;
            PlaySfx(SoundIds::LEVEL_UP_BIG);
            UpdateUI();
        });
        UpdateUI();
        co_return;
    }

    void UpdateUI() {
        // The answered next level is ignored, because this page has no hero level to require.
        ShowLevel(LootTable<LootingBoxCharmLevelConfig>().Levels(), Loot().LootingBoxCharmLevel());
        _upgradeButton->SetPrice(LootingUpgrades::Price(LootingUpgrade::Charm));
    }

    FIELDS_AND_BASE(LootingBoxCharmLevelInfoSheet, LootingBoxRatesSheet, _infoButton)
};
COMPONENT(LootingBoxCharmLevelInfoSheet);

struct LootingBoxLevelInfoModal : SheetContainerModal<LootingBoxLevelInfoModalData> {
    std::vector<Ref<CharacterTabToggle>> _toggles;
    Ref<Button> _closeButton;

    Pages SheetDictionary() const override {
        // The keys are the values that sheetIndex may take, so a new page needs a constant, an
        // entry here and a toggle.
        return {{LootingBoxLevelInfoModalData::BOX_SHEET, {SheetIds::LOOTING_BOX_CROWBAR}},
                {LootingBoxLevelInfoModalData::CHARM_SHEET, {SheetIds::LOOTING_BOX_CHARM}}};
    }

    Task<> BaseInitialize(Ref<LootingBoxLevelInfoModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // The index a toggle hands over goes straight to the page lookup, so the order of _toggles
        // must match the sheet constants.
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, data->sheetIndex, show, Life());
    }

    FIELDS_AND_BASE(LootingBoxLevelInfoModal, SheetContainerModal, _toggles, _closeButton)
};
COMPONENT(LootingBoxLevelInfoModal);

}  // namespace
}  // namespace Runtime
