/*
 * Draws a family's card and the small items of its members. Each item compares its survivor's
 * level with the family's next level and listens for changes to both survivors and families, so it
 * stays right without help from the card. The card itself listens for its own family and passes
 * that news to its owner through a callback. A family without a record counts as level 0, which
 * makes 1 its first target.
 */
#include "characters/survivors/families/FamilyCard.h"

#include "characters/survivors/SurvivorFace.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/RowMessages.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {
namespace {

struct SurvivalCharacterSmallItemControlData : engine::Shared {
    SurvivalCharacterSmallItemControlData(int characterId, int familyId)
        : characterId(characterId), familyId(familyId) {}
    int characterId, familyId;
};

struct SurvivalCharacterSmallItemControl : DataControl<SurvivalCharacterSmallItemControlData> {
    Ref<SurvivorFace> _survivorFace;
    Ref<Text> _levelText;
    Ref<Object> _checkMark;

    Task<> BaseInitialize(Ref<SurvivalCharacterSmallItemControlData> data) override {
        // Reads the family's level anew each time, because the target moves up with it. Holding
        // the data by reference count keeps both ids alive as long as the listeners.
        const auto update = [this, data] { UpdateUI(data->characterId, FamilyLevel(data->familyId) + 1); };
        Listen<UpdatedCharacterMessage>(CharacterScope{}, update);
        Listen<UpdatedCharacterFamilyMessage>(CharacterScope{}, update);
        update();
        co_return;
    }

    // With the family at level 2 the target is 3: a survivor at level 2 has the lacking colour and
    // no check mark, and one at level 3 has the mark and plain text. Level 0 means not owned, and
    // words replace the progress.
    void UpdateUI(int id, int target) {
        const int level = SurvivorLevel(id);
        const std::string progress = LevelText(level, target);
        _survivorFace->Show(id, UISpriteKeys::GetLootingCharacterIcon(id), level < target);
        _checkMark->setActive(level >= target);
        if (level == 0)
            _levelText->setText(Words(LocalizeKeys::KEY_NOT_FOUND));
        else
            _levelText->setText(level < target ? InColor("lacking", progress) : progress);
    }

    FIELDS_AND_BASE(SurvivalCharacterSmallItemControl, DataControl, _survivorFace, _levelText, _checkMark)
};
COMPONENT(SurvivalCharacterSmallItemControl);

}  // namespace

COMPONENT(FamilyCard);

const CharacterFamilyConfigItem& FamilyTable() {
    return Get<DataConfigManager>().GetData<CharacterFamilyConfig>()->GetData();
}

int FamilyLevel(int familyId) {
    const PlayerCharacterFamilyData* family = Survivors().TryGetPlayerFamilyData(familyId);
    return family ? family->Level : 0;
}

Task<> FamilyCard::Show(int familyId, std::function<void()> onChanged) {
    BeginLife();
    co_await StopOnClose();
    const CharacterFamilyDetailConfigItem& family = FamilyTable().GetFamily(familyId);
    // The callback and the id are copied, since the listener lives on after this coroutine has
    // ended.
    Listen<UpdatedCharacterFamilyMessage>(CharacterScope{}, [=](const UpdatedCharacterFamilyMessage& message) {
        if (message.Id == familyId) onChanged();
    });
    _familyNameText->setText(Words(LocalizeKeys::GetCharacterFamilyName(familyId)));
    RarityTypeExtensions::SetUpRarityImage(_rarityFilter, family.rarityType);

    std::vector<int> members;
    for (const FamilyCharacterId& member : family.familyCharacterIds) members.push_back(member.familyCharacterId);
    // Lowest rarity value first; stable, so members of equal rarity keep the order of the table.
    std::ranges::stable_sort(members, {}, [](int id) { return SurvivorRow(id).rarityType; });
    for (const int id : members) {
        const Args args{make<SurvivalCharacterSmallItemControlData>(id, familyId)};
        co_await _characterContainer->show({ControlIds::SURVIVAL_SMALL_ITEM, false}, args);
    }
}

}  // namespace Runtime
