/*
 * Reads the source as effect records first, so that a failure there leaves the result untouched,
 * then copies it unchanged.
 */
#include "game/ships/effects/baking/EffectsStep.h"

#include "engine/files/Files.h"
#include "game/ships/effects/EffectRecords.h"

void BakeEffects(BakeJob& job) {
    EffectRecords::Read(Files::ReadText(job.source));
    std::filesystem::copy_file(job.source, job.result, std::filesystem::copy_options::overwrite_existing);
}
