/*
 * Lets the player pick one of the survivors they own, from a fixed set of cells. Each cell knows
 * its survivor's id and reports a tap to the window, which keeps the selection, moves the mark and
 * changes the words. Nothing is worn on a tap: that happens as the window closes, and the confirm
 * button does no more than close it.
 */
#include "characters/preview/FigurePreviews.h"
#include "characters/survivors/SurvivorWindow.h"

namespace Runtime {
namespace {

struct TutorialSelectCharacterItemControl : engine::Component {
    Ref<CharacterPreview> _preview;
    Ref<Object> _selectedMark;
    Ref<Button> _selectButton;

    int CharacterId = 0;

    void Initialize(int characterId, std::function<void(int)> onSelect, engine::Token whileOpen) {
        CharacterId = characterId;
        // Captures copies, as the listener outlives this call and its parameters.
        UIExtensions::SetClickListener(_selectButton, [=] { onSelect(characterId); });
        run(_preview->ShowCharacter(characterId, {}, whileOpen));
    }

    FIELDS(TutorialSelectCharacterItemControl, _preview, _selectedMark, _selectButton)
};
COMPONENT(TutorialSelectCharacterItemControl);

/// The first choice of who to be. Whoever is selected when it closes is worn.
struct TutorialSelectCharacterModal : BaseModal<TutorialSelectCharacterModalData> {
    Ref<Text> _nameText, _descriptionText;
    Ref<Button> _confirmButton;
    std::vector<Ref<TutorialSelectCharacterItemControl>> _itemControls;

    int _selectedCharacterId = 0;

    Task<> BaseInitialize(Ref<TutorialSelectCharacterModalData> data) override {
        _selectedCharacterId = 0;
        // Remembers which player data was in place at the opening. If another object has replaced
        // it by the time of closing, the selection belongs to the old data and is dropped. The
        // level check also drops an id of 0 or a survivor who isn't owned.
        WhenClosed([this, owner = Get<SaveLoadManager>().PlayerData] {
            const bool isReloaded = Get<SaveLoadManager>().PlayerData != owner;  // perhaps as another player
            if (!isReloaded && SurvivorLevel(_selectedCharacterId) > 0) WearSkin(_selectedCharacterId);
        });
        if (data->closeAction) WhenClosed(data->closeAction);
        UIExtensions::SetClickListener(_confirmButton, [this] { CloseOnceOpen(); });

        std::vector<int> candidates;
        for (const auto& [id, survivor] : Survivors().OwnedCharacters()) candidates.push_back(id);
        // Lowest ids first, so the cells have a fixed order whatever order the collection has.
        std::ranges::sort(candidates);
        // Needs at least as many owned survivors as there are cells, since at() throws past the
        // end. Survivors beyond the number of cells aren't offered.
        for (size_t index = 0; index < _itemControls.size(); ++index)
            _itemControls[index]->Initialize(candidates.at(index), [this](int id) { OnSelect(id); }, Life());
        // Comes after the cells are initialized, because the mark is placed by comparing their
        // ids. It also means that closing without a tap wears the first survivor.
        OnSelect(candidates.front());
        co_return;
    }

    void OnSelect(int characterId) {
        _selectedCharacterId = characterId;
        for (const auto& cell : _itemControls) cell->_selectedMark->setActive(cell->CharacterId == characterId);
        ShowSurvivorWords(*_nameText, *_descriptionText, characterId);
    }

    FIELDS_AND_BASE(TutorialSelectCharacterModal, BaseModal, _nameText, _descriptionText, _confirmButton, _itemControls)
};
COMPONENT(TutorialSelectCharacterModal);

}  // namespace
}  // namespace Runtime
