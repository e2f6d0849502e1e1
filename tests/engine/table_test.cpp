/*
 * Loads small JSON tables from a temporary folder and checks the rows, their index and the
 * messages for faulty input. Both tests go through load(), which writes the text, drives the frame
 * loop until the asset is there and hands out the result or throws the failure.
 */
#include "engine/tables/Table.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/frame/Core.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

struct PetRow {
    int32_t id = 0;
    std::string price;
    List<int32_t> levels;
    FIELDS(PetRow, id, price, levels)
};

struct PetTable : Table {
    std::vector<PetRow> items;
    Map<int32_t, PetRow> map;
    // Of rows with the same id the first one stays in the index.
    void buildIndex() override { map = indexRows(items, &PetRow::id); }
    FIELDS(PetTable, items)
};

Ref<PetTable> load(const std::string& text) {
    TempFolder folder;
    std::ofstream(folder / "Pets.json") << text;
    Core core;
    Installed<Catalogue> catalogue(folder.path());
    const auto task = loadAsset<PetTable>("Pets");
    // Loading is a task, so the core has to be stepped before there is a result.
    core.step();
    core.step();
    return task.result();
}

TEST(Tables, RowsAndTheirIndexKeepTheOrderOfTheFile) {
    const Ref<PetTable> pets = load(R"({"items": [{"id": 3, "price": "1.5K"}, {"id": 1}, {"id": 3, "price": "2K"}]})");
    EXPECT_EQ(pets->items.size(), 3u);
    EXPECT_EQ(pets->map.size(), 2u);
    // Id 3 comes before id 1 as in the file, and its price is that of the first of the two rows.
    EXPECT_EQ(pets->map.begin()->second.price, "1.5K");
    EXPECT_FALSE(pets->items[0].levels);
}

TEST(Tables, MistakesNameFileAndPlace) {
    // Columns count from 1: in the second case the opening quote of "3x" is the 19th character. An
    // unknown member is reported just behind its colon, at column 9.
    const std::pair<const char*, const char*> cases[] = {
        {"{\"items\": [{\"id\": 3,\n\"prise\": \"2K\"}]}",
         "Pets.json: line 2, column 9: unknown member \"prise\" in PetRow"},
        {"{\"items\": [{\"id\": \"3x\"}]}", "Pets.json: line 1, column 19: expected a number"},
        {"", "Pets.json: the table is empty"},
    };
    for (const auto& [text, expected] : cases) {
        try {
            load(text);
            ADD_FAILURE() << text;
        } catch (const InputError& problem) {
            EXPECT_STREQ(problem.what(), expected);
        }
    }
}

}  // namespace
