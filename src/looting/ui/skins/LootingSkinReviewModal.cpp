/*
 * Reveals a skin in timed stages: its tier, then the skin itself, then a hint that the window can
 * be closed. BaseInitialize prepares everything while it is hidden, and DidPushEnter starts
 * Review, which runs the stages. Whether a tap or the timer closes the window, FlyAway runs at the
 * close and sends the reward on its way.
 */
#include "core/messages/RowMessages.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "looting/LootingLessons.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "ui/common/Lessons.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// A skin from a crate: first its tier, then itself. It was granted already, and flies to its place at the close.
struct LootingSkinReviewModal : BaseModal<LootingSkinReviewModalData> {
    // The tier stands alone for 0.8, then the skin is shown for 1 during which taps do nothing,
    // then up to 3 more. Without a tap the window closes after 4.8 in all.
    static constexpr float TIER_TIME = 0.8f, LEAST_TIME = 1, FURTHER_TIME = 3;

    Ref<Image> _tierImage;
    Ref<LootingSkinControl> _skinControl;
    Ref<Text> _skinNameText;
    Ref<ResourceItemControl> _duplicateCoinItem;
    Ref<Object> _tierObject, _reviewObject, _closeHint;
    std::vector<Ref<Object>> _duplicateObjects, _newObjects;
    Ref<Button> _closeButton;

    // Taps on the close button count only once this is true, so an early tap can't skip the
    // reveal.
    bool isFinished = false;
    LoadedIcon _tier;

    Task<> BaseInitialize(Ref<LootingSkinReviewModalData> data) override {
        const LootingEquipmentConfigItem& skin = LootTable<LootingEquipmentConfig>().GetData(data->equipmentId);
        isFinished = false;
        // All stages start hidden. The tier is turned on at the end, when the coins of a
        // duplicate, if there are any, are ready.
        SetAllActive(std::array{_tierObject, _reviewObject, _closeHint}, false);
        SetAllActive(_duplicateObjects, data->isDuplicate);
        SetAllActive(_newObjects, !data->isDuplicate);
        UIExtensions::SetClickListener(_closeButton, [this] {
            if (isFinished) CloseOnceOpen();
        });
        // Neither lock nor worn mark is shown here, and a tap on the skin opens nothing.
        _skinControl->Show(skin, true, true);
        _skinNameText->setText(Words(LocalizeKeys::GetLootingEquipmentName(skin.id)));
        if (data->isDuplicate)
            co_await MemoryExtensions::InitializeControl(
                _duplicateCoinItem, make<ResourceItemControl::Data>(MoneyType::CharmCoin, data->numberOfCoins));
        _tier.Replace({_tierImage}, UISpriteKeys::GetLootingSkinTierIcon(int(skin.tierType)), Life());
        _tierObject->setActive(true);
        // Holding `data` by value keeps it alive until the close. `skin` is a row of the table and
        // is only referred to.
        WhenClosed([this, data, &skin] { FlyAway(*data, skin); });
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        run(Review());
    }

    Task<> Review() {
        // Each wait is tied to the window's life, since the player may close it during the last
        // one.
        co_await engine::delay(TIER_TIME, Life());
        _tierObject->setActive(false);
        _reviewObject->setActive(true);
        PlaySfx(SoundIds::UNBOX);
        co_await engine::delay(LEAST_TIME, Life());
        isFinished = true;
        _closeHint->setActive(true);
        co_await engine::delay(FURTHER_TIME, Life());
        CloseOnceOpen();
    }

    // Only shows where the reward goes. The start point is read from the control at the close:
    // coins leave from the coin item, a new skin from its own picture.
    void FlyAway(const LootingSkinReviewModalData& data, const LootingEquipmentConfigItem& skin) const {
        if (data.isDuplicate)
            DataUtils::DisplayRewards({ResourceData(MoneyType::CharmCoin, data.numberOfCoins)},
                                      _duplicateCoinItem->object().position());
        else
            WorldMessenger::Publish(UIScope{}, SkinFlyToIconMessage{_skinControl->object().position(), skin});
        // At most one of the two follows: the lesson comes first, and a sale is offered only after
        // that lesson is done and when no ticket is left.
        if (!IsLessonDone(TutorialId::INTRODUCE_LOOTING_SKIN))
            TeachSkin(skin.slotType);
        else if (!HasLootingTicket())
            OfferSale({MoneyType::LootingTicket});
    }

    FIELDS_AND_BASE(LootingSkinReviewModal, BaseModal, _tierImage, _skinControl, _skinNameText, _duplicateCoinItem,
                    _tierObject, _reviewObject, _closeHint, _duplicateObjects, _newObjects, _closeButton)
};
COMPONENT(LootingSkinReviewModal);

}  // namespace
}  // namespace Runtime
