/*
 * Checks the pool that hands out copies of a template's node and takes them back for later use. A
 * spawned copy is busy until its time is over or it is disposed of, then it waits under the group
 * of its original and is given out again. The tests follow copies through that cycle, through
 * destruction by others, and through the loss of the pool's own nodes. The last one checks that
 * the store names an effect for each of its fields.
 */
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "gamedata/store/Store.h"

namespace {

class Pool : public testing::Test, protected ArenaBench {
protected:
    // The turn of 30 degrees makes the authored rotation differ from no rotation, so a copy that
    // is merely reset to zero is noticed.
    std::unique_ptr<engine::Template> spark = engine::ReadTemplate("spark", "<Node name=\"spark\" turn=\"0 30 0\"/>");
    engine::Node* original = spark->GetRoot();
    engine::Node* place = Put("place", {1, 2, 3});
};

TEST_F(Pool, GivesIdleCopiesAgainAndGrowsWhenAllAreBusy) {
    // The first copy is still busy when the second is asked for, so the group has to grow.
    const PoolObj *first = PoolManager::Spawn(original, place, 1), *second = PoolManager::Spawn(original, place, 3);
    EXPECT_NE(first, second);
    EXPECT_EQ(first->GetNode()->GetPosition(), place->GetPosition());
    bench.Run(1.1);
    EXPECT_FALSE(first->GetNode()->IsActive());
    EXPECT_TRUE(second->GetNode()->IsActive());
    // After 1.1 s the first copy's 1 s is over but the second's 3 s are not, so the first is the
    // idle one.
    EXPECT_EQ(PoolManager::Spawn(original, nullptr, 0), first);
    bench.Run(10);
    EXPECT_TRUE(first->isActive) << "without a time it stays until it is disposed of";
    EXPECT_EQ(PoolManager::FindPoolGroup(original)->PoolObjs.size(), 2u);
    PoolManager::DisposeGroup(original);
    EXPECT_FALSE(first->isActive);
}

TEST_F(Pool, ACopyComesBackAsItWasMadeWhateverItsUserDidToIt) {
    PoolObj* copy = PoolManager::SpawParent(original, place, 0);
    const engine::Quat authored = copy->GetNode()->GetLocalRotation();
    copy->GetNode()->SetEuler({90, 0, 0});
    copy->GetNode()->SetLocalScale({5, 5, 5});
    PoolManager::Dispose(copy->GetNode());
    EXPECT_EQ(copy->GetNode()->GetParent()->name, "pool group [spark]");
    ASSERT_EQ(PoolManager::Spawn(original, place, 0), copy);
    EXPECT_EQ(copy->GetNode()->GetLocalRotation(), authored);
    EXPECT_EQ(copy->GetNode()->GetLocalScale().x, 1);
}

TEST_F(Pool, WhatWasDestroyedFromOutsideIsReplaced) {
    // The copy hangs under the place and is destroyed with it. A Ref notices that, where a plain
    // pointer would dangle.
    const engine::Ref<PoolObj> copy = PoolManager::SpawParent(original, place, 0);
    engine::Destroy(place);
    EXPECT_FALSE(copy);
    EXPECT_TRUE(PoolManager::Spawn(original, nullptr, 0));
    // Now the whole group goes, with any copies that wait in it, and the next spawn has to build a
    // new one.
    engine::Destroy(PoolManager::FindPoolGroup(original)->GetNode());
    EXPECT_TRUE(PoolManager::Spawn(original, nullptr, 0)->GetNode()->IsActive());
    PoolManager::Clean();
    EXPECT_TRUE(PoolManager::Spawn(original, nullptr, 0)->GetNode()->IsActive());
}

TEST_F(Pool, ServesTheRegistryWhereThereIsOne) {
    const StoreObject effect{engine::Asset<engine::Template>(spark.get())};
    EXPECT_TRUE(effect.PoolEffectAt(place, 1)->Get<PoolObj>());
    // Without the pool's node the effect still appears, but as a plain copy that has no PoolObj
    // and doesn't return to a group.
    engine::Destroy(PoolManager::getTransform());
    EXPECT_FALSE(effect.PoolEffectAt(place, 1)->Get<PoolObj>());
}

TEST_F(Pool, HasAllEffectsOfAMatch) {
    const StoreEffect& effects = Store::Effect();
    // Walks the fields by reflection, so an effect that is added to StoreEffect later is checked
    // too. Fields of another type are skipped, since the cast below is valid for a StoreObject
    // only.
    for (const core::Field& field : core::Typed<StoreEffect>::value.fields) {
        if (field.type != &core::Typed<StoreObject>::value) continue;
        EXPECT_TRUE(reinterpret_cast<const StoreObject*>(reinterpret_cast<const char*>(&effects) + field.offset)->isHave()) << field.name;
    }
    EXPECT_TRUE(effects.Eff_explosionMedium_Random().isHave());
}

}  // namespace
