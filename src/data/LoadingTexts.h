// The texts that the program has built in, from content/tables/ConfLanguageLoad.tsv.
#pragma once

#include "data/tables/SystemTables.h"

const TableRows<ConfLanguageLoad::Item>& LoadingTexts();
